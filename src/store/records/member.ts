import type { MemberSummary, SkillRecord } from './common';

/** A member as others see it in a list. */
export interface UserRecord extends MemberSummary {
  id: number;
  /** The public number: chats are addressed by it, pages by the id. */
  number: number;
  /** Mark of a paid place; takes the place of the last visit. */
  is_ad?: string;
  bio?: string;
  skills?: SkillRecord[];
  /** Whom the member is looking for, as one line. */
  seeking?: string;
}

/** A spell of work (`company`, `title`, `responsibility`) or education (`school`, `major`, `degree`, `description`). */
export interface ExperienceRecord {
  id: number;
  company?: string;
  title?: string;
  responsibility?: string;
  school?: string;
  major?: string;
  degree?: string;
  description?: string;
  start_year: number;
  /** 0 = until now. */
  end_year: number;
  verified?: boolean;
  is_current?: boolean;
  verification?: { status: 'pending' | 'rejected' | 'approved'; status_formatted: string };
}

export type SocialKind = 'wechat' | 'weibo' | 'linkedin' | 'website';

/** The member's accounts elsewhere, by kind. */
export type SocialNetwork = Partial<Record<SocialKind, SocialAccount>>;

export interface SocialAccount {
  /** "未填写" and an empty text both stand for none. */
  value?: string;
  /** Who may see it. */
  level?: 'to_all' | 'to_verified' | 'to_vip' | 'to_friend' | 'to_self';
  /** What a tap does: the pages explain how to get to see the account. */
  action?: 'copy' | 'link' | 'vip_page' | 'verify_page';
  /** An app to open after copying. */
  follow_action?: 'weixin';
}
