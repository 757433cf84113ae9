/*
 * Chooses the heading, sample picture and upload rules for a verification. papersFor selects one
 * of five constant records by the mode and, for two identities, by the type. The investor's record
 * is built from the work record, so a change to the work rules reaches both.
 */
import eduPicture from '../../../image/verification_edu_uploader.png';
import namePicture from '../../../image/verification_realName_uploader.png';
import founderPicture from '../../../image/verification_upload_founder.png';
import investorPicture from '../../../image/verification_upload_investor.png';
import workPicture from '../../../image/verification_upload_work.png';
import type { IdentityType, ProofMode } from '../../../shell/navigation';

/** The documents that a verification asks for. */
export interface Papers {
  heading: string;
  /** The picture shown until a photo is chosen. */
  placeholder: number;
  /**
   * Each text carries its own number, so inserting a rule means renumbering the ones after it.
   */
  rules: string[];
  note?: string;
}

/**
 * The numbers 2 and 3 are part of these shared texts, so they fit only behind a single first rule.
 */
const SAME = '2.照片上的信息应与您填写的经历一致';
const HONEST = '3.上传虚假材料，冒用公司名义将被依法追究相关刑事责任';

const work: Papers = {
  heading: '工作经历认证',
  placeholder: workPicture,
  rules: ['1.请上传您的名片/工牌/在职证明的照片', SAME, HONEST],
};

const founder: Papers = {
  heading: '创始人认证',
  placeholder: founderPicture,
  rules: ['1.请上传清晰的企业执照的正面照片', SAME, HONEST],
};

/**
 * The spread comes first so that the heading and picture replace those of the work record. The
 * rules stay the same array.
 */
const investor: Papers = { ...work, heading: '投资人认证', placeholder: investorPicture };

const education: Papers = {
  heading: '教育经历认证',
  placeholder: eduPicture,
  rules: [
    '1.已毕业可上传毕业证书，并保证照片、姓名可见',
    '2.在校生可上传有效的学生证，并保证照片、姓名、发证日期可见',
    '2.材料上的信息应与您填写的经历一致且清晰易见',
    '3.上传虚假材料，伪造学历将被依法追究相关责任',
  ],
};

const identityCard: Papers = {
  heading: '实名认证',
  placeholder: namePicture,
  rules: ['1.请勿让证件照遮挡住面部', '2.请保持照片中身份证信息清晰，露出手臂'],
  note: '人工审核需要1-3个工作日，请耐心等待，如需立即审核，可选择极速认证',
};

/** An identity, such as investor, decides before the kind of experience. */
export function papersFor(mode: ProofMode, type?: IdentityType): Papers {
  if (type === 'investor') return investor;
  if (type === 'founder') return founder;
  // The types 'work' and 'edu' have no case of their own and end here, where the mode decides:
  // 'edu' with mode 'role' gives the work papers.
  return { role: work, edu: education, name: identityCard }[mode];
}
