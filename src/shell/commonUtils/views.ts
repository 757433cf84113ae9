import websiteIcon from '../../image/home_detail_homepage.png';
import linkedinIcon from '../../image/home_detail_linkedIn.png';
import weiboIcon from '../../image/home_detail_weibo.png';
import wechatIcon from '../../image/home_detail_wx_line.png';
import idea5 from '../../image/skeleton_5_idea.png';
import user5 from '../../image/skeleton_5_user.png';
import vip5 from '../../image/skeleton_5_vipuser.png';
import idea8 from '../../image/skeleton_8_idea.png';
import user8 from '../../image/skeleton_8_user.png';
import vip8 from '../../image/skeleton_8_vipuser.png';
import ideaPad from '../../image/skeleton_ipad_idea.png';
import userPad from '../../image/skeleton_ipad_user.png';
import vipPad from '../../image/skeleton_ipad_vipuser.png';
import ideaX from '../../image/skeleton_x_idea.png';
import userX from '../../image/skeleton_x_user.png';
import vipX from '../../image/skeleton_x_vipuser.png';
import nameIcon from '../../image/verification_realName.png';
import roleIcon from '../../image/verification_realRole.png';
import doneIcon from '../../image/verification_status_done.png';
import failIcon from '../../image/verification_status_fail.png';
import pendingIcon from '../../image/verification_status_padding.png';
import type { SocialAccount, SocialKind, SocialNetwork, SpeedVerify } from '../../store/records/member';
import { themeConstants } from '../../theme';
import { isIPhoneX, isTablet, screenWidth } from './metrics';

/** The texts for who can see an account, from everybody to only the member. */
export const accountLevels = {
  to_all: '所有人可见',
  to_verified: '认证会员可见',
  to_vip: 'VIP会员可见',
  to_friend: '好友可见',
  to_self: '仅自己可见',
};

const ACCOUNTS: { type: SocialKind; title: string; icon: number }[] = [
  { type: 'wechat', title: '微信', icon: wechatIcon },
  { type: 'weibo', title: '微博', icon: weiboIcon },
  { type: 'linkedin', title: '领英', icon: linkedinIcon },
  { type: 'website', title: '个人网站', icon: websiteIcon },
];

export interface SocialRow extends Pick<SocialAccount, 'value' | 'action' | 'follow_action'> {
  type: SocialKind;
  title: string;
  icon: number;
}

/** Returns a member's accounts as rows. With `own`, the rows say who can see them. */
export function getSocialList(network: SocialNetwork | null | undefined, own = false): SocialRow[] {
  if (!network || typeof network !== 'object') return [];
  return ACCOUNTS.map(({ type, title, icon }) => {
    const account = network[type];
    return {
      title,
      icon,
      value: own ? ownValue(account) : account?.value,
      action: account?.action,
      follow_action: account?.follow_action,
      type,
    };
  });
}

function ownValue(account: SocialAccount | undefined) {
  if (!account?.value || account.value === '未填写') return '未填写';
  return `${account.value.replace(/^https?:\/\//, '')}/${accountLevels[account.level ?? 'to_all']}`;
}

export interface StatusView {
  icon: number;
  title: string;
  color?: string;
  des?: string;
}

const statusViews = (rejected?: string, approved?: string) => ({
  rejected: { icon: failIcon, title: '审核未通过', color: themeConstants.RED_COLOR, des: rejected },
  approved: { icon: doneIcon, title: '认证成功', des: approved },
  pending: { icon: pendingIcon, title: '已提交，即将进入审核', des: '审核需要1-2个工作日，请耐心等待' },
});

/** Returns how to show the state of a verified role or education. */
export const getVerficationStatus = (
  record: { failed_reason?: string; status_role?: string } | null | undefined,
): Record<'rejected' | 'approved' | 'pending', StatusView> =>
  statusViews(record?.failed_reason, record?.status_role);

/** The same for the verification of the real name. */
export const getVerficationNameStatus = (
  record: { reviewer_comment?: string } | null | undefined,
): Record<'rejected' | 'approved' | 'pending', StatusView> =>
  statusViews(record?.reviewer_comment, record?.reviewer_comment);

/** The state of the member's own verification, as the service sends it. */
interface VerificationState {
  /** Whether the member has passed the quick check. */
  zhima_name_verified?: boolean;
  /** The offer of a quick check. */
  speed_verify?: SpeedVerify;
  /** The review by a person. Missing until the member asks for one. */
  user_id_verification_data?: { status?: string; status_formatted?: string } | null;
  verified_status?: string;
  verified_formatted?: string;
  current_professional_experience_data?: unknown;
  locked?: boolean;
}

/** Returns the two rows of the list of verifications: real name and role. */
export function getVerfications(state: VerificationState) {
  const byName = { mode: 'name' as const, speedVerify: state.speed_verify };
  return [
    {
      icon: nameIcon,
      name: '实名认证',
      subName: '认证实名，享更多权益',
      route: 'VerificationName' as const,
      param: byName,
      verified: state.zhima_name_verified,
      status: state.user_id_verification_data?.status,
      verified_formatted: state.user_id_verification_data?.status_formatted,
    },
    {
      icon: roleIcon,
      name: '身份认证',
      subName: '企业主/投资人/职场人/学生',
      route: 'RoleList' as const,
      param: state.zhima_name_verified ? { mode: 'role' as const } : byName,
      status: state.verified_status,
      verified_formatted: state.verified_formatted,
      current_experience: state.current_professional_experience_data,
      locked: state.locked,
    },
  ];
}

const SKELETONS = {
  user: { pad: userPad, x: userX, wide: user8, narrow: user5 },
  vip: { pad: vipPad, x: vipX, wide: vip8, narrow: vip5 },
  idea: { pad: ideaPad, x: ideaX, wide: idea8, narrow: idea5 },
};

/** Returns the skeleton picture that a page shows while it loads. Returns nothing on the smallest screens. */
export function getSkeletonImage(page: string, vip = false): number | undefined {
  const pictures = SKELETONS[page !== 'Home' ? 'idea' : vip ? 'vip' : 'user'];
  if (isTablet) return pictures.pad;
  if (isIPhoneX) return pictures.x;
  if (screenWidth > 375) return pictures.wide;
  return screenWidth > 320 ? pictures.narrow : undefined;
}

/** Returns how many pictures of 45 points, 10 points apart, fit into a row. */
export const findTheLastItem = () => (screenWidth > 350 ? 7 : Math.floor((screenWidth - 30 + 10) / 55));
