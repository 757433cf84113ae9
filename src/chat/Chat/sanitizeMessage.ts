import { plainFields } from '../../platform/chatStore/plainFields';
import type { KMMessage, MessageExt } from '../../store/records/message';
import { EMMessageBodyType } from '../../store/types/imMessageTypes';

/** A message from the chat store. The company's native store leaves out more fields than this app's. */
type Stored = Partial<Omit<KMMessage, 'ext'>> & { ext?: MessageExt | string | null };

/** Returns a copy of the message with the fields that the chat needs. */
export function sanitizeMessage(stored: Stored): KMMessage {
  const text = stored.text ?? '';
  const plain = { type: EMMessageBodyType.EMMessageBodyTypeText, text };
  const body = stored.body ? { ...plain, ...plainFields(stored.body) } : plain;
  const timestamp = stored.timestamp || Date.now();
  return { ...(stored as KMMessage), ext: extOf(stored.ext), text, body, timestamp };
}

export const sanitizeMessages = (list: unknown): KMMessage[] =>
  Array.isArray(list) ? list.filter(Boolean).map(sanitizeMessage) : [];

function extOf(ext: Stored['ext']): MessageExt {
  if (typeof ext !== 'string') return plainFields(ext);
  try {
    return plainFields(JSON.parse(ext));
  } catch {
    return {};
  }
}
