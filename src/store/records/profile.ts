import type { ListBody, ResponseBody } from '../request';
import type { Redirect, SkillRecord } from './common';
import type { MemberRecord, UserRecord } from './member';
import type { JobDescriptionRecord, NeedOptions } from './need';
import type { TopCardStatus } from './payment';

/** What the profile tab shows about the signed-in member. */
export interface ProfileRecord extends TopCardStatus {
  user: ProfileUser;
  /** The numbers of members that this one follows, of followers, and of visitors. */
  stars_count: number;
  stars_by_count: number;
  views_count: number;
  menu: Record<MenuKey, MenuEntry>;
  /** The customer service's WeChat id. */
  kefu: string;
  /** The customer service's chat in WeChat, if there is one. */
  wx_customer_service?: { url: string; corp_id: string };
  phone: string;
  email: string;
  /** Any other value means "confirmed". */
  email_status: 'empty' | 'pending' | string;
  email_status_formatted: string;
  /** Whether a WeChat account is linked. */
  has_wechat: boolean;
  /** Whether the member follows Kinmora's WeChat service account, which sends the reminders. */
  has_service_account: boolean;
  /** Whether the account will be deleted. */
  pending_removal_request: boolean;
  /** The accounts that the member can send in a chat. */
  contact_info: { wechat?: string | null; phone?: string };
  /** The server's switches for the fast detail pages. */
  client_flags?: { detail_v2_enabled?: unknown; detail_v2_force_off?: unknown };
}

export interface ProfileUser {
  id: number;
  number: number;
  name: string;
  avatar: string;
  /** 0 is a man, 1 is a woman. */
  gender: 0 | 1;
  city: string;
  /** A text about how long the member has had the account. */
  created_at: string;
  /** How complete the profile is, in per cent. */
  profile_progress: number;
  is_vip: boolean;
  vip_expire_date?: string;
  zhima_verified: boolean;
}

export type MenuKey =
  | 'verification'
  | 'zuzuduvazu'
  | 'promo'
  | 'ideas'
  | 'notifications'
  | 'mission'
  | 'share'
  | 'review'
  | 'setting'
  | 'help'
  | 'kefu';

export interface MenuEntry {
  title: string;
  /** The text at the right end of the row. */
  hint: string;
  hide: boolean;
  /** Whether the hint is shown in the main colour. */
  highlighted: boolean;
}

/** The form with the basic data of the profile. */
export interface BaseInfoBody {
  /** Without `avatar`, the picture stays unchanged. */
  user: { avatar?: string; name: string };
  profile: {
    province?: string;
    city?: string;
    /** Industry and branch, separated by a space. */
    industry?: string;
    bio?: string;
    gender?: 0 | 1;
    experience?: string;
    /** Id of the work that the profile shows as the member's role. */
    professional_experience_id?: number;
  };
}

export interface BaseInfoAnswer extends ResponseBody<MemberRecord> {
  /** Asks the member to correct a profile that was flagged. Empty once it is correct. */
  flaggedText?: string;
}

export interface ReminderSettings {
  /** The state of the reminders through WeChat, and the place to switch them on. */
  wechat_notification: { text: string; redirect?: Redirect };
}

export interface UpgradeNotice {
  need_upgrade: boolean;
  /** What is new in the version. */
  description?: string;
  download_url?: string;
}

export interface HelpCategory {
  category: string;
  list: HelpQuestion[];
}

export interface HelpQuestion {
  question: string;
  answer: string;
  /** A web page with more about the question. */
  more_url?: string;
}

/** The tags to save. A missing list stays unchanged. */
export interface TagsBody {
  /** The member's own skills. */
  skill_ids?: SkillRecord['id'][];
  /** The skills of the people whom the member is looking for. */
  required_skill_ids?: SkillRecord['id'][];
}

export interface MyNeedsBody extends ListBody<JobDescriptionRecord> {
  jd_options?: NeedOptions;
}

export interface NeedAnswer extends ResponseBody<JobDescriptionRecord> {
  jd_options?: NeedOptions;
}

/** A member in a list of visitors. */
export interface VisitorRecord extends UserRecord {
  /** As a text, such as "3小时前". */
  last_visited_at?: string;
}

export interface VisitorListBody extends ListBody<VisitorRecord> {
  /** Shown at the end of a list of which the member can only see the first rows. */
  action?: { above_text: string; button_text: string; redirect: Redirect };
}
