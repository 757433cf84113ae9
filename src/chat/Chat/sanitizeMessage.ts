import { plainFields } from '../../platform/chatStore/plainFields';
import type { KMMessage, MessageExt } from '../../store/records/message';
import { EMMessageBodyType } from '../../store/types/imMessageTypes';

/** A record of the chat store; one that is linked into the build leaves out more than ours. */
type Stored = Partial<Omit<KMMessage, 'ext'>> & { ext?: MessageExt | string | null };

/** The record as the chat shows it; the store's own stays as it is. */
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
