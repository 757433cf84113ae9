import type { ViewerRole } from '../../store/records/member';

/** The notice for a member who has used up today's speed contacts or friend requests. */
interface LimitPrompt {
  title: string;
  description: string;
  buttonTitle: string;
  /** The page on which the member can get a higher limit. */
  route?: 'VerificationList' | 'Elite';
  /** Whether to show the picture of the verification, rather than that of the membership. */
  verification: boolean;
}

export function limitPrompt(role: ViewerRole | undefined, kind: 'contact' | 'friends'): LimitPrompt {
  const what = kind === 'friends' ? '添加好友' : '极速联系';
  const title = `今日${what}次数已达上限`;
  const nowhere = { title, buttonTitle: '知道了', verification: false };
  switch (role) {
    case 'user':
      return {
        title,
        description: `完成实名认证后可提升${what}的可用次数。`,
        buttonTitle: '去认证',
        route: 'VerificationList',
        verification: true,
      };
    case 'verified':
    case 'trial':
      return {
        title,
        description: `开通VIP会员可获得更多${what}次数。`,
        buttonTitle: '查看会员权益',
        route: 'Elite',
        verification: false,
      };
    case 'vip':
      return { ...nowhere, description: '请在额度恢复后再试。' };
    case 'rejected':
      return { ...nowhere, title: '账号当前受限', description: '请联系客服处理账号限制。' };
    default:
      return { ...nowhere, description: '请刷新页面后重试。' };
  }
}
