/*
 * Holds the checks and conversions that the assistant's routes share. A handler first gets the
 * member's desk through `own`, which throws for members without the assistant. Incoming messages
 * are checked in full before anything is stored, and their files are marked as attached only
 * afterwards.
 */
import { ASSISTANT_LIMITS as LIMITS } from '../../src/store/assistantLimits';
import type { AssistantMessagePageRow } from '../../src/store/records/assistant';
import type { AttachmentRow } from '../../src/store/records/attachment';
import { entryOf } from '../agent/entry';
import { registered } from '../attachments';
import { type Call, Refusal } from '../route';
import { type Desk, desk, type Message } from './desks';
import type { MessageForm } from './forms';

export const PATH = '/micro/ai_assistant';
export const PAGE = 30;

export const refuse = (status: number, error: string) => new Refusal(status, { error });

/** Returns the member's data. Refuses members who don't have the assistant. */
export function own(call: Call): Desk {
  const me = call.member();
  if (entryOf(me) !== 'ai_assistant') throw refuse(403, 'ai_assistant_unavailable');
  return desk(call.world, me);
}

/**
 * Pages backwards and expects ascending ids. With ids 1 to 70 and no `before`, it shows 41 to 70
 * and returns 41 as `next_before`. That leads to 11 to 40, then to 1 to 10 with null.
 */
export function page({ query, ...call }: Call, messages: Message[]): AssistantMessagePageRow {
  const me = call.member();
  // A missing, zero or unreadable value falls back to infinity, which gives the newest page.
  const before = Number(query.before) || Number.POSITIVE_INFINITY;
  const older = messages.filter(({ id }) => id < before);
  const shown = older.slice(-PAGE);
  return {
    messages: shown.map(({ id, by, body, attachments, replies, at }) => ({
      id,
      role: by === me ? 'user' : by ? 'member' : 'assistant',
      body,
      attachments,
      suggested_replies: replies,
      created_at: at.toISOString(),
      user_id: by?.id,
    })),
    removed_message_ids: [],
    next_before: older.length > PAGE ? shown[0]!.id : null,
  };
}

/** Returns the text and the attachments of a message. The files must be complete and belong to the member. */
export function sent({ world, body, ...call }: Call<MessageForm>): {
  text: string;
  attachments: AttachmentRow[];
} {
  const me = call.member();
  const text = body.text.trim();
  // Files after the fifth are dropped without an error.
  const attachments = body.attachment_ids.slice(0, 5).map((id) => {
    const found = registered(world).get(id);
    // An unknown id has no owner and so fails the first test. A file that is already attached may
    // be sent again.
    if (found?.owner !== me || !['ready', 'attached'].includes(found.row.status)) {
      throw refuse(422, 'attachment_unavailable');
    }
    return found.row;
  });
  if ((!text && !attachments.length) || text.length > LIMITS.message) throw refuse(422, 'invalid_message');
  return { text, attachments };
}

/**
 * Changes the rows in place, so the registry from which `sent` took them shows the new status,
 * too.
 */
export const attach = (rows: AttachmentRow[]) => {
  for (const row of rows) row.status = 'attached';
};

/**
 * Trims before it cuts, so leading blanks don't use up the limit.
 */
export const textIn = (value: string | undefined, most: number) => (value ?? '').trim().slice(0, most);
