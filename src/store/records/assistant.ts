import type { AttachmentRow } from './attachment';
import type { SuggestedReply } from './groupAgent';

/** What the assistant's service sends. Any field can be missing until the code has checked it. */

/** The service's texts for the assistant's screens, by key. */
export interface AssistantUiConfig {
  schema_version: 1;
  revision: string;
  texts: Record<string, string>;
}

export interface AssistantUnread {
  conversation: number;
  /** Unread messages in all circles. */
  circles: number;
  total: number;
  invitations?: number;
}

export interface AssistantQuota {
  /** "preview" shows the credits without charging them. */
  mode: 'preview' | 'enforced';
  enforcement: boolean;
  plan: 'free' | 'member';
  allowance: number;
  remaining: number;
  used: number;
  remaining_percent: number;
  resets_at: string;
  reserved?: number;
}

export interface AssistantNotifications {
  entry_enabled: boolean;
  unread: AssistantUnread;
  ui_config?: AssistantUiConfig;
  quota: AssistantQuota;
}

/** "relayed:…" marks messages written by the service's staff. */
export type AssistantMessageId = number | string;

export interface AssistantMessageRow {
  id: AssistantMessageId;
  role: 'user' | 'assistant' | 'member';
  body: string;
  attachments?: AttachmentRow[];
  suggested_replies?: (string | SuggestedReply)[];
  created_at?: string;
  /** Sorts messages from different sources into one list. */
  sort_key?: string;
  /** The author of a message in a circle. */
  user_id?: number;
}

export interface AssistantMessagePageRow {
  messages: AssistantMessageRow[];
  removed_message_ids?: number[];
  next_before?: HistoryCursor | null;
}

/** Sent back to the service unchanged, to get the next page. */
export type HistoryCursor = number | string;

export type CircleKind = 'offer' | 'need';
export type CircleStatus = 'draft' | 'active' | 'paused' | 'closed';

export interface CircleMember {
  user_id: number;
  name?: string;
  avatar_url?: string;
}

export interface CircleInvitee extends CircleMember {
  invitation_status: string;
  expires_at: string;
}

export interface AssistantCircleRow {
  id: number;
  /** Every change must contain the version that it is based on. */
  version: number;
  kind: CircleKind;
  status: CircleStatus;
  title: string;
  description?: string;
  owner_id?: number;
  owner_introduction?: string;
  /** A suggestion that is shown until the owner writes an introduction. */
  owner_introduction_default?: string;
  conditions: string[];
  members: CircleMember[];
  members_count?: number;
  pending_invitees: CircleInvitee[];
  is_member?: boolean;
  can_send: boolean;
  unread?: number;
}

/** The fields of a circle that its owner can change. */
export type CircleChanges = Partial<
  Pick<AssistantCircleRow, 'title' | 'description' | 'owner_introduction' | 'conditions' | 'status'>
>;

export interface AssistantMatch {
  id: number;
  user?: CircleMember;
  /** The other member's circle, if the match is a circle instead of a person. */
  counterpart?: { title?: string; owner?: CircleMember };
  reason?: string;
  outlook?: { steps?: string[] };
  invitation_status?: string | null;
}

export interface AssistantMatches {
  matches: AssistantMatch[];
  matching_status?: string;
}

export interface AssistantInvitationRow {
  id: number;
  status: string;
  expires_at?: string;
  circle: AssistantCircleRow;
}

/** What the assistant has learned about the member. Only the member can read it. */
export interface AssistantProfile {
  doing?: string;
  offer?: string;
  need?: string;
}

export interface AssistantProfileBackground extends AssistantProfile {
  background?: string;
  customer_summary?: string;
}

export interface AssistantSidebarRow {
  profile: AssistantProfile;
  profile_background?: AssistantProfileBackground;
  profile_version?: number;
  owned: AssistantCircleRow[];
  joined: AssistantCircleRow[];
  invitations: AssistantInvitationRow[];
}

export type AssistantTaskKind = 'conversation' | 'compose' | 'suggestion';
export type AssistantTaskStatus = 'queued' | 'running' | 'completed' | 'failed' | 'superseded';

export interface CircleProposal {
  circle_id: number;
  title?: string;
  description?: string;
  conditions?: string[];
}

export interface AssistantTaskRow {
  id: number;
  kind: AssistantTaskKind;
  status: AssistantTaskStatus;
  result?: { text?: string; proposals?: CircleProposal[] };
  error?: string | null;
}

export interface AssistantUsageRecord {
  id: number;
  /** Records with the same task are shown together. */
  ai_assistant_task_id?: number;
  kind?: 'conversation' | 'compose' | 'suggestion' | 'match';
  task_number?: number | string;
  /** Missing until the credits are calculated. */
  credits?: number | null;
  created_at?: string;
  details?: {
    usage_status?: 'reported' | 'unknown' | 'not_applicable';
    status?: string;
    operation?: string;
    model?: string;
    input_tokens?: number;
    output_tokens?: number;
    cached_tokens?: number;
    reasoning_tokens?: number;
  };
}

export interface AssistantUsagePage {
  records: AssistantUsageRecord[];
  next_before_id?: number | null;
  quota?: AssistantQuota;
}
