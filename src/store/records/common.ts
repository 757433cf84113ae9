/**
 * A link to a place in the app. The first key that starts with `check_` decides the place, whatever its value.
 * The other keys are the parameters.
 */
export interface Redirect {
  [check: `check_${string}`]: unknown;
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
