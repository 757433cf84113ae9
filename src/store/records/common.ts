/**
 * A link into the app. The first `check_…` key decides where it leads, whatever its value;
 * the other keys are the parameters of that place.
 */
export interface Redirect {
  [check: `check_${string}`]: unknown;
  idea_id?: number | string;
  user_id?: number | string;
  event_id?: number | string;
  club_id?: number | string;
  /** A quick-recruit listing. */
  project_id?: number | string;
  /** A partnership need. */
  jd_id?: number | string;
  web_url?: string;
  url?: string;
  corp_id?: string;
  /** Present when the event is one of the picture-stack kind. */
  one_pager?: unknown;
  /** Origin of the link, sent back with the first request of the page it opens. */
  pid?: string;
}

/** A dialog that the server describes. An empty record stands for none. */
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
  /** Set by the client: ticked in the open picker. */
  selected?: boolean;
}

/** What every row and card shows of a member. */
export interface MemberSummary {
  name: string;
  avatar: string;
  is_vip?: boolean;
  /** Real name verified. */
  zhima_verified?: boolean;
  verified_investor?: boolean;
  /** Current job verified. */
  verified?: boolean;
  /** Current role and company in one text. */
  status_role?: string;
  /** Last visit as a short text. */
  last_accessed_at?: string;
}
