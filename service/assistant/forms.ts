/*
 * Describes the request bodies that the assistant accepts, as form values with an interface beside
 * those whose type is needed by name. The routes for messages, reading and the profile hand theirs
 * to `withBody`, and the handlers then read the checked fields from `call.body`.
 */
import type { AssistantProfile, CircleChanges } from '../../src/store/records/assistant';
import { choice, form, line, list, number, optional, text } from '../shapes';

/** With the same `request_id`, a request counts once. */
const request_id = optional(line);

export interface MessageForm {
  text: string;
  attachment_ids: number[];
  request_id?: string;
}

export const messageForm = form<MessageForm>({ text, attachment_ids: list(number), request_id });

export interface DraftForm {
  kind: 'compose' | 'suggestion';
  instruction: string;
  message_id?: number;
  request_id?: string;
}

export const draftForm = form<DraftForm>({
  kind: choice('compose', 'suggestion'),
  instruction: text,
  message_id: optional(number),
  request_id,
});

/** Marks messages as read up to this one. */
export const readForm = form({ message_id: number });

/**
 * The version may be missing here, but the profile route compares it strictly with the stored
 * number, so a body without it ends in a 409.
 */
export const portraitForm = form({
  profile: form<AssistantProfile>({ doing: optional(text), offer: optional(text), need: optional(text) }),
  version: optional(number),
});

export interface CircleForm extends CircleChanges {
  version: number;
}

/**
 * Only `version` is required, so a body can carry a single change.
 */
export const circleForm = form<CircleForm>({
  title: optional(text),
  description: optional(text),
  owner_introduction: optional(text),
  conditions: optional(list(text)),
  status: optional(choice('draft', 'active', 'paused', 'closed')),
  version: number,
});

export const invitationForm = form({ invitee_id: number });
export const answerForm = form({ decision: choice('accept', 'decline') });
