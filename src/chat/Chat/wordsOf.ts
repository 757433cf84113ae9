import type { KMMessage } from '../../store/records/message';
import { kindOf } from '../../store/types/messageKinds';

/** The text of a message, or what stands for it where nothing was written. */
export const wordsOf = ({ text, body }: KMMessage) =>
  body.intr || body.text || text || kindOf(body.type).words;
