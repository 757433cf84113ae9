/*
 * Lets members prove their identity and their career. An identity card or an experience goes
 * through handIn: the request marks it as pending, and a callback decides later, provided that the
 * submission is still the current one. The quick check has no such review: it is opened here, an
 * outside page settles it, and the app then asks for the result. All three write to the member's
 * verified record, from which status reads, and the table of photos tells a reviewed card from a
 * quick check.
 */
import { randomBytes } from 'node:crypto';
import type {
  ExperienceProofBody,
  IdentityProofBody,
  QuickCheckBody,
  QuickCheckRecord,
  ReviewStatus,
  VerificationStatusRecord,
} from '../../src/store/records/verification';
import { content } from '../content';
import { speedVerify } from '../discovery/members';
import { announce } from '../notices';
import { handIn } from '../reviews';
import { type Call, orNotFound, Refusal, type Routes, withBody } from '../route';
import { standing } from '../standing';
import { nameOfUpload } from '../uploads';
import type { Member, World } from '../world';
import { showRole } from './career';
import { experiences, ownExperience, verificationStatus } from './experiences';
import { identityForm, proofForm, quickCheckForm, resultForm } from './forms';

const toCentre = { check_verification: true };

/** Refuses photos with "reject" or "拒绝" in their file name, so that refusals can be tried out. */
const asksForRefusal = (world: World, photo?: string) => /拒绝|reject/i.test(nameOfUpload(world, photo));

/**
 * Checks the form only: 17 digits, then a digit or an X. The checksum is not calculated.
 */
const isIdentityNumber = (text: string) => /^\d{17}[\dXx]$/.test(text);

/** The latest photo of each member's identity card that is being reviewed. */
const photos = () => new Map<Member, string>();

function status(call: Call): VerificationStatusRecord {
  const { world } = call;
  const me = call.member();
  const { realname, role, reason } = me.verified;
  const { work } = experiences(world, me);
  const current = work.find(({ is_current }) => is_current);
  // An approved name counts as reviewed only while a photo of the card is in the table. A passed
  // quick check removes the photo, so the same approved state is then reported as
  // zhima_name_verified. A pending or rejected name counts as reviewed even without a photo.
  const reviewed = realname !== 'none' && (realname !== 'approved' || world.table(photos).has(me));
  return {
    total_verified_user_count: world.members.filter((member) => member.verified.realname === 'approved')
      .length,
    zhima_name_verified: realname === 'approved' && !reviewed,
    speed_verify: speedVerify(call),
    user_id_verification_data: reviewed
      ? {
          ...verificationStatus(realname),
          image: world.table(photos).get(me),
          reviewer_comment: realname === 'rejected' ? reason : undefined,
        }
      : undefined,
    verified_status: role,
    verified_formatted: role === 'none' ? undefined : content.service.status_texts.verification[role],
    current_professional_experience_data: current && ownExperience(current),
    locked: realname !== 'approved',
  };
}

/** Starts the review of an identity card. It refuses numbers of a wrong form. */
function sendIdentity({ world, member, body }: Call<IdentityProofBody>) {
  const me = member();
  const { cert_name, cert_no, image, ...forgotten } = body;
  forgotten satisfies Record<string, never>;
  if (!cert_name || !image) throw new Refusal(422, { error: '请填写姓名并上传照片' });
  if (me.verified.realname === 'approved') throw new Refusal(422, { info: '已经通过实名认证' });
  // Stored before the review starts, because the callback compares with it. If a different photo
  // has been sent meanwhile, the older review ends without effect.
  world.table(photos).set(me, image);
  me.verified.realname = 'pending';
  handIn(world, me.verified, () => {
    // The member has passed the quick check meanwhile.
    if (world.table(photos).get(me) !== image) return;
    // The photo is judged before the number. No reason means passed, and storing undefined also
    // clears the reason of an earlier refusal.
    const reason = asksForRefusal(world, image)
      ? '照片不够清晰，看不清证件上的信息，请重新拍一张'
      : isIdentityNumber(cert_no)
        ? undefined
        : '身份证号码和照片不一致，请核对后重新提交';
    const passed = !reason;
    me.verified.realname = passed ? 'approved' : 'rejected';
    me.verified.reason = reason;
    if (passed) me.verified.name = cert_name;
    announce(world, me, '实名认证', passed ? '你的实名认证已经通过。' : '你的实名认证没有通过。', toCentre);
  });
}

function sendExperience(call: Call<ExperienceProofBody>) {
  const { world } = call;
  const me = call.member();
  const { experienceable_id, experienceable_type, business_card, business_card_extra, ...rest } = call.body;
  const { investment_areas: areas, investment_min: min = 0, investment_max: max = 0, ...others } = rest;
  const { wechat: _unused, ...forgotten } = others;
  forgotten satisfies Record<string, never>;
  if (me.verified.realname !== 'approved') throw new Refusal(422, { info: '请先完成实名认证' });
  const { work, education } = experiences(world, me);
  const all = experienceable_type === 'EducationalExperience' ? education : work;
  const experience = orNotFound(
    all.find(({ id }) => id === experienceable_id),
    '经历',
  );
  const papers = { url: business_card, url_extra: business_card_extra };
  // Put together at submission, so the notices name the entry as it was sent, such as 夜校 · 讲师. An
  // entry without a company is described by school and major.
  const role = experience.company
    ? `${experience.company} · ${experience.title}`
    : `${experience.school} · ${experience.major}`;
  // Writes a decision to the entry and, where it counts, to the member's badge. Refusing an
  // education entry while the current job is verified changes the entry alone. Without a current
  // job, the badge follows whichever entry was decided last.
  const decide = (decision: ReviewStatus, failed_reason?: string) => {
    experience.verified = decision === 'approved';
    experience.verification = {
      ...verificationStatus(decision),
      ...papers,
      status_role: role,
      failed_reason,
    };
    // The badge beside the name belongs to the work that the profile shows, even if another one is being
    // verified.
    if (!shown?.verified || experience === shown) me.verified.role = decision;
  };
  // Must stand before the first call of decide, which reads it: a const that is read before its
  // declaration throws.
  const shown = work.find(({ is_current }) => is_current);
  decide('pending');
  // Keeps the object that decide has just made. Each call of decide builds a new one, so the
  // comparison in the callback also notices a second submission of the same entry.
  const { verification } = experience;
  handIn(world, experience, () => {
    // The member has changed the entry meanwhile.
    if (experience.verification !== verification) return;
    if (asksForRefusal(world, papers.url) || asksForRefusal(world, papers.url_extra)) {
      decide('rejected', '照片上的公司名称和填写的经历不一致');
      return announce(world, me, '身份认证', `“${role}”的认证没有通过。`, toCentre);
    }
    decide('approved');
    // Comes after the approval, so that showRole gets the list with this entry already verified.
    showRole(me, work);
    if (areas) beInvestor(me, { areas, min, max });
    announce(world, me, '身份认证', `“${role}”已经认证。`, toCentre);
  });
  return { data: ownExperience(experience) };
}

/**
 * Replaces the investor details as a whole. Together with an approved role, the kind set here
 * opens investor-only plans in planRecord.
 */
function beInvestor(member: Member, interests: { areas: string[]; min: number; max: number }) {
  Object.assign(member, {
    kind: 'investor',
    kind_label: '投资人',
    investor: { fund: '个人天使', note: '', ...interests },
  });
}

// The quick check, for which an outside page confirms name and number at once.

interface QuickCheck {
  /**
   * Compared by identity when the result is read, so a number that belongs to another member is
   * answered like an unknown one.
   */
  member: Member;
  name: string;
  /** The address to which the outside page returns. */
  returnTo: string;
  /**
   * Starts as open. Only passed lets endQuickCheck approve the name; any other state is refused
   * and leaves the check in place.
   */
  state: 'open' | 'passed' | 'failed';
}

const makeQuickChecks = (_world: World) => new Map<string, QuickCheck>();

/** The quick checks by the number with which the app asks for the result. */
export const quickChecks = (world: World) => world.table(makeQuickChecks);

function startQuickCheck({ world, member, body, url, once }: Call<QuickCheckBody>): {
  data: QuickCheckRecord;
} {
  const me = member();
  const { cert_name, cert_no, return_url } = body;
  if (!cert_name || !isIdentityNumber(cert_no)) throw new Refusal(422, { error: '请核对姓名和身份证号码' });
  if (me.verified.realname === 'approved') throw new Refusal(422, { info: '你已经通过实名认证了' });
  // A credit must be there but is not taken yet. It goes when a passed result is read, so an
  // abandoned check costs nothing.
  if (!standing(world, me).quickChecks) throw new Refusal(422, { info: '请先购买极速认证' });
  const biz_no = once(() => randomBytes(12).toString('hex'));
  quickChecks(world).set(biz_no, {
    member: me,
    name: cert_name,
    returnTo: return_url,
    state: 'open',
  });
  return { data: { biz_no, certify_url: url(`/pages/certify/${biz_no}`) } };
}

/** Reads the result. A check that was passed is used up. */
function endQuickCheck({ world, member, body }: Call<{ biz_no: string }>) {
  const me = member();
  const check = quickChecks(world).get(body.biz_no);
  if (check?.member !== me || check.state !== 'passed') {
    const failed = check?.member === me && check.state === 'failed';
    throw new Refusal(422, {
      error: failed ? '姓名和身份证号码不一致，请核对后再试' : '认证没有完成，可以再试一次',
    });
  }
  // With the check gone, a second query with the same number is refused, so one pass takes one
  // credit.
  quickChecks(world).delete(body.biz_no);
  // Without its photo, a card review that is under way ends without effect, and status reports the
  // quick check instead.
  world.table(photos).delete(me);
  standing(world, me).quickChecks -= 1;
  Object.assign(me.verified, { realname: 'approved', credit: true, name: check.name, reason: undefined });
}

export const verificationRoutes: Routes = {
  'GET /users/verification_status': (call) => ({ data: status(call) }),
  'POST /user_id_verifications': withBody(identityForm, sendIdentity),
  'POST /verifications': withBody(proofForm, sendExperience),
  'POST /micro/zhimas': withBody(quickCheckForm, startQuickCheck),
  'POST /micro/zhimas/query': withBody(resultForm, endQuickCheck),
};
