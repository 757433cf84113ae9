import type { MemberSummary, SkillRecord } from './common';
import type { IdeaSummary } from './idea';
import type { MomentPreview } from './moment';
import type { JobDescriptionRecord, NeedOptions } from './need';

/** A member in a list, as other members see it. */
export interface UserRecord extends MemberSummary {
  id: number;
  /** The member's public number. Chats use it, pages use `id`. */
  number: number;
  /** The badge of a paid place, shown instead of the last visit. */
  is_ad?: string;
  bio?: string;
  skills?: SkillRecord[];
  /** One line about the people whom the member is looking for. */
  seeking?: string;
}

/**
 * An entry about work (`company`, `title`, `responsibility`) or education (`school`, `major`, `degree`,
 * `description`).
 */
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
  /** 0 stands for "until now". */
  end_year: number;
  verified?: boolean;
  /** Whether the page shows it as the member's role. */
  is_current?: boolean;
  /** Undefined until the member has sent documents. */
  verification?: ExperienceVerification;

  // The reviewers' remarks about the fields. Only the member gets them.
  company_instruction?: string;
  title_instruction?: string;
  responsibility_instruction?: string;
  school_instruction?: string;
  major_instruction?: string;
  description_instruction?: string;
  /** If false, `alert_before_delete` says why. */
  can_delete?: boolean;
  alert_before_delete?: string;
}

export interface ExperienceVerification {
  status: 'pending' | 'rejected' | 'approved';
  status_formatted: string;
  failed_reason?: string;
  /** The role that was confirmed. */
  status_role?: string;
  /** The pictures of the documents. */
  url?: string;
  url_extra?: string;
}

export type SocialKind = 'wechat' | 'weibo' | 'linkedin' | 'website';

/** The member's accounts elsewhere, by kind. */
export type SocialNetwork = Partial<Record<SocialKind, SocialAccount>>;

export interface SocialAccount {
  /** "未填写" and an empty text both mean that there is no account. */
  value?: string;
  /** The members who can see it. */
  level?: 'to_all' | 'to_verified' | 'to_vip' | 'to_friend' | 'to_self';
  /** What a tap does. The two pages explain how the viewer can see the account. */
  action?: 'copy' | 'link' | 'vip_page' | 'verify_page';
  /** The app to open after copying. */
  follow_action?: 'weixin';
}

/**
 * A member's page. Its public part arrives first, so missing fields count as false or empty. Sections without
 * content are missing too.
 */
export interface MemberRecord extends UserRecord {
  /**
   * The viewer's relation to the member. "waiting" means that the viewer has sent a request, "pending" that the
   * member has.
   */
  friend_status?: 'self' | 'friended' | 'waiting' | 'pending' | 'none';
  /** Whether the viewer follows the member. */
  star_status?: boolean;
  black_listed?: boolean;
  /** Whether the viewer has reported the member. */
  user_flagged?: boolean;
  /** Whether the service has found sensitive words in the profile. */
  admin_flagged?: boolean;
  /**
   * Whether the viewer can still send speed contacts today, or friend requests in the case of `can_add_friend`.
   */
  can_send_intro?: boolean;
  can_add_friend?: boolean;
  current_user_role?: ViewerRole;
  /** The public web page. */
  share_url?: string;
  /** The reviewers' remarks. Only the member gets them. */
  flagging?: { avatar?: string; name?: string; bio?: string };
  /** The verified real name. Only the member gets it. */
  verified_name?: string;
  zhima_name_verified?: boolean;
  zhima_credit_verified?: boolean;
  /** 0 is a man, 1 is a woman. */
  gender?: 0 | 1;
  /** In the member's own profile, the branch follows after a space. */
  industry?: string;
  sub_industry?: string;
  /** Years of work experience, as one of the form's labels. */
  experience?: string;
  province?: string;
  city?: string;
  /** Province and city as one text. */
  location?: string;
  social_network?: SocialNetwork;
  /** True while a top card is in use: everybody can see the accounts then, and they come first on the page. */
  social_list_card_on_top?: boolean;
  required_skills?: SkillRecord[];
  ideas?: IdeaSummary[];
  job_descriptions?: JobDescriptionRecord[];
  /** Only part of the member's own profile. */
  jd_options?: NeedOptions;
  invest_preference?: { areas?: string[] | string; range?: string[] | string };
  latest_moment?: MomentPreview;
  moments_title?: string;
  total_moments?: number;
  clubs?: { id: number; name: string; host: boolean; total_members: number }[];
  professional_experiences?: ExperienceRecord[];
  educational_experiences?: ExperienceRecord[];
  /** Members whom viewers of this page have looked at too. */
  other_users?: UserRecord[];
}

/** Decides which texts explain the daily limits. */
export type ViewerRole = 'user' | 'verified' | 'trial' | 'vip' | 'rejected';

/** What the service has verified about a member. */
export interface MemberVerification {
  zhima_name: VerificationCard;
  zhima_credit: VerificationCard;
  speed_verify?: SpeedVerify;
}

export interface VerificationCard {
  /** Whether the member has passed it. */
  verification: boolean;
  header: string;
  title: string;
  subtitle: string;
  footer: string[];
  tip?: string;
}

/** The offer of a quick check of the real name. */
export interface SpeedVerify {
  /** The number of checks that the member can use without paying. */
  credit: number;
  /** The price of a check in yuan. */
  price: number;
  /** A picture with instructions. */
  image: string;
  product_name: string;
}
