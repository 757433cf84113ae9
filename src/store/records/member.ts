import type { MemberSummary, SkillRecord } from './common';
import type { IdeaSummary } from './idea';
import type { MomentPreview } from './moment';
import type { JobDescriptionRecord, NeedOptions } from './need';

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
  /** The page shows it as the member's role. */
  is_current?: boolean;
  /** Absent when no proof was sent. */
  verification?: ExperienceVerification;

  // Warnings of the service under the fields, only for the member.
  company_instruction?: string;
  title_instruction?: string;
  responsibility_instruction?: string;
  school_instruction?: string;
  major_instruction?: string;
  description_instruction?: string;
  /** False when it has to stay, with the reason beside. */
  can_delete?: boolean;
  alert_before_delete?: string;
}

export interface ExperienceVerification {
  status: 'pending' | 'rejected' | 'approved';
  status_formatted: string;
  failed_reason?: string;
  /** The confirmed role. */
  status_role?: string;
  /** The pictures that were sent. */
  url?: string;
  url_extra?: string;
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

/**
 * A member's page. Its public part arrives first, so whatever is absent counts as false or empty;
 * so do sections in which the member has nothing to show.
 */
export interface MemberRecord extends UserRecord {
  /** The viewer's relation: "waiting" = asked, "pending" = was asked. */
  friend_status?: 'self' | 'friended' | 'waiting' | 'pending' | 'none';
  /** The viewer follows the member. */
  star_status?: boolean;
  black_listed?: boolean;
  /** The viewer has reported the member. */
  user_flagged?: boolean;
  /** The service found sensitive words in the profile. */
  admin_flagged?: boolean;
  /** The viewer has some of today's speed contacts left; `can_add_friend` the same for friend requests. */
  can_send_intro?: boolean;
  can_add_friend?: boolean;
  current_user_role?: ViewerRole;
  /** Public web page. */
  share_url?: string;
  /** What the service objects to in the own profile. */
  flagging?: { avatar?: string; name?: string; bio?: string };
  /** The confirmed real name; only on the own profile. */
  verified_name?: string;
  zhima_name_verified?: boolean;
  zhima_credit_verified?: boolean;
  /** 0 = man, 1 = woman. */
  gender?: 0 | 1;
  /** On the own profile with the branch after a blank. */
  industry?: string;
  sub_industry?: string;
  /** Years at work, as a label. */
  experience?: string;
  province?: string;
  city?: string;
  /** Province and city as one text. */
  location?: string;
  social_network?: SocialNetwork;
  /** A topped member shows the accounts to everybody, first on the page. */
  social_list_card_on_top?: boolean;
  required_skills?: SkillRecord[];
  ideas?: IdeaSummary[];
  job_descriptions?: JobDescriptionRecord[];
  /** Only on the own profile. */
  jd_options?: NeedOptions;
  invest_preference?: { areas?: string[] | string; range?: string[] | string };
  latest_moment?: MomentPreview;
  moments_title?: string;
  total_moments?: number;
  clubs?: { id: number; name: string; host: boolean; total_members: number }[];
  professional_experiences?: ExperienceRecord[];
  educational_experiences?: ExperienceRecord[];
  /** Members that viewers of this one also looked at. */
  other_users?: UserRecord[];
}

/** Decides the texts about daily limits. */
export type ViewerRole = 'user' | 'verified' | 'trial' | 'vip' | 'rejected';

/** What the service has checked about a member, in its own words. */
export interface MemberVerification {
  zhima_name: VerificationCard;
  zhima_credit: VerificationCard;
  speed_verify?: SpeedVerify;
}

export interface VerificationCard {
  /** Passed. */
  verification: boolean;
  header: string;
  title: string;
  subtitle: string;
  footer: string[];
  tip?: string;
}

/** The offer of a quick real-name check. */
export interface SpeedVerify {
  /** Checks left that cost nothing. */
  credit: number;
  /** Yuan for one more. */
  price: number;
  /** Picture with instructions. */
  image: string;
  product_name: string;
}
