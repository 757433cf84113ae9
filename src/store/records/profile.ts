import type { ListBody, ResponseBody } from '../request';
import type { Redirect, SkillRecord } from './common';
import type { MemberRecord, UserRecord } from './member';
import type { JobDescriptionRecord, NeedOptions } from './need';
import type { TopCardStatus } from './payment';

/** What the profile tab shows of the signed-in member's standing. */
export interface ProfileRecord extends TopCardStatus {
  user: ProfileUser;
  /** Members that this one follows, that follow this one, and visitors. */
  stars_count: number;
  stars_by_count: number;
  views_count: number;
  menu: Record<MenuKey, MenuEntry>;
  /** WeChat id of the customer service. */
  kefu: string;
  /** The customer service's chat inside WeChat, where there is one. */
  wx_customer_service?: { url: string; corp_id: string };
  phone: string;
  email: string;
  /** Any other value than these two: confirmed. */
  email_status: 'empty' | 'pending' | string;
  email_status_formatted: string;
  /** A WeChat account is linked. */
  has_wechat: boolean;
  /** The member follows the service's own WeChat account, which sends the reminders. */
  has_service_account: boolean;
  /** The account will be removed. */
  pending_removal_request: boolean;
  /** What the member hands out in a chat. */
  contact_info: { wechat?: string | null; phone?: string };
  /** The server's side of the gate before the fast detail reads. */
  client_flags?: { detail_v2_enabled?: unknown; detail_v2_force_off?: unknown };
}

export interface ProfileUser {
  id: number;
  number: number;
  name: string;
  avatar: string;
  /** 0 = man, 1 = woman. */
  gender: 0 | 1;
  city: string;
  /** Since when the member is here, as a text. */
  created_at: string;
  /** Filled part of the profile, in per cent. */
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
  /** At the right end of the row. */
  hint: string;
  hide: boolean;
  /** The hint is in the main colour. */
  highlighted: boolean;
}

/** What a member sends to change the base information. */
export interface BaseInfoBody {
  /** Without `avatar` the picture stays. */
  user: { avatar?: string; name: string };
  profile: {
    province?: string;
    city?: string;
    /** Industry and branch, joined by a blank. */
    industry?: string;
    bio?: string;
    gender?: 0 | 1;
    experience?: string;
    /** The work that the profile shows as the member's role. */
    professional_experience_id?: number;
  };
}

export interface BaseInfoAnswer extends ResponseBody<MemberRecord> {
  /** Asks the member to correct a flagged profile; empty when nothing is wrong any more. */
  flaggedText?: string;
}

export interface ReminderSettings {
  /** The reminders through WeChat: their state, and where to switch them on. */
  wechat_notification: { text: string; redirect?: Redirect };
}

export interface UpgradeNotice {
  need_upgrade: boolean;
  /** What is new. */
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
  /** A page that tells more. */
  more_url?: string;
}

/** Which tags to store; a list that is left out stays. */
export interface TagsBody {
  /** Own skills. */
  skill_ids?: SkillRecord['id'][];
  /** Skills of the people wanted. */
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
  /** As a text. */
  last_visited_at?: string;
}

export interface VisitorListBody extends ListBody<VisitorRecord> {
  /** Stands at the end of a list of which the member may see only the first rows. */
  action?: { above_text: string; button_text: string; redirect: Redirect };
}
