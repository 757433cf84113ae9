/** The places to which links lead. `shell/NotificationHandler.ts` opens them. */
export type Place =
  | 'check_idea'
  | 'check_moment'
  | 'check_user'
  | 'check_event_group'
  | 'check_friend_request'
  | 'check_clubs'
  | 'check_events'
  | 'check_messages'
  | 'check_notifications'
  | 'check_official_notifications'
  | 'check_introductions'
  | 'check_vip_purchase'
  | 'check_promo_purchase'
  | 'check_zuzuduvazu_purchase'
  | 'check_my_ideas'
  | 'check_tasks'
  | 'check_ads'
  | 'check_share'
  | 'check_job_descriptions'
  | 'check_wechat'
  | 'check_verification'
  | 'check_profile_edit'
  | 'check_project'
  | 'check_web'
  | 'check_zuzuduvazu_create'
  | 'check_projects'
  | 'check_users'
  | 'check_ideas'
  | 'check_moments'
  | 'check_verticals'
  | 'check_kf'
  | 'check_jd';

/** Places that only one page opens: the reminders' settings or a mission. */
type PlaceOfOnePage =
  'check_social_bind' | 'check_wechat_account_bind' | 'check_kinmora_card' | 'check_kinmora_web';

/**
 * A link to a place in the app. The key of a place decides where it leads, whatever its value. The other keys are
 * the parameters.
 */
export interface Redirect extends Partial<Record<Place | PlaceOfOnePage, unknown>> {
  idea_id?: number | string;
  user_id?: number | string;
  event_id?: number | string;
  club_id?: number | string;
  /** Id of a quick-recruit listing. */
  project_id?: number | string;
  /** Id of a partnership need. */
  jd_id?: number | string;
  web_url?: string;
  url?: string;
  corp_id?: string;
  /** Set for events that consist of pictures. */
  one_pager?: unknown;
  /** Says where the link came from. The page that it opens sends it back with its first request. */
  pid?: string;
}

/** A dialog defined by the server. An empty record means that there is none. */
export interface GlobalAlert {
  title?: string;
  description?: string;
  image?: string;
  buttons?: { title: string; type?: 'cancel' | string; redirect?: Redirect }[];
}

/** A skill or need tag. */
export interface SkillRecord {
  id: number;
  name: string;
  /** Set by the app: the tag is chosen in the open picker. */
  selected?: boolean;
}

/** The fields of a member that every row and card shows. */
export interface MemberSummary {
  name: string;
  avatar: string;
  is_vip?: boolean;
  /** Whether the real name is verified. */
  zhima_verified?: boolean;
  verified_investor?: boolean;
  /** Whether the current job is verified. */
  verified?: boolean;
  /** Current role and company as one text. */
  status_role?: string;
  /** Time of the last visit as a short text. */
  last_accessed_at?: string;
}
