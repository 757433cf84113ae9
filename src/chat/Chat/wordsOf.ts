import type { KMMessage } from '../../store/records/message';
import { kindOf } from '../../store/types/messageKinds';

/** Returns the text of a message, or a description of its kind if it has none. */
export const wordsOf = ({ text, body }: KMMessage) =>
  body.intr || body.text || text || kindOf(body.type).words;
