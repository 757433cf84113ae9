import { useCallback, useContext, useEffect, useRef, useState } from 'react';
import { events } from '../../platform/events';
import { KMEMModule } from '../../platform/KMEMModule';
import { FocusedContext } from '../../shell/navigation';
import { send, store, useAppSelector } from '../../shell/store';
import * as messageActions from '../../store/actions/messageActions';
import { byTime, type KMMessage } from '../../store/records/message';
import { sanitizeMessage, sanitizeMessages } from './sanitizeMessage';
import type { Talk } from './talk';

const NEWEST = '0';
const nothing: KMMessage[] = [];

export const messagesWith = (contactId: string) => store.getState().Message.messages[contactId] ?? nothing;

/** The messages of this chat, the oldest first. Loads older pages on demand and adds new messages. */
export function useHistory({ contactId, ext: { senderId } }: Talk) {
  const focused = useContext(FocusedContext);
  const messages = useAppSelector(({ Message }) => Message.messages[contactId]) ?? nothing;
  const [{ loaded, noMore, failed }, setState] = useState({ loaded: false, noMore: false, failed: false });
  /** The start of the next older page, the id of the oldest message shown, and the page being loaded. */
  const place = useRef<{ next: string; oldest?: string; wanted?: object }>({ next: NEWEST }).current;

  const load = useCallback(
    (startMessageId: string) => {
      const wanted = { userId: senderId, contactId, startMessageId };
      place.wanted = wanted;
      KMEMModule.getMessagesWithParams(wanted, (error, end, page, next) => {
        if (place.wanted !== wanted) return;
        place.wanted = undefined;
        if (error) return setState((state) => ({ ...state, failed: true }));
        // Messages may have arrived while the page was being loaded, so it is merged with the current list.
        const all = joined(messagesWith(contactId), sanitizeMessages(page));
        send(messageActions.setConversationMessages(contactId, all));
        place.oldest = all[0]?.messageId;
        const further = startMessageId === place.next;
        if (further && Number(next) > 0) place.next = next;
        setState((state) => ({ loaded: true, noMore: further ? end : state.noMore, failed: false }));
      });
    },
    [contactId, senderId, place],
  );

  // Loads again whenever the page comes to the front, because another chat page may have changed the list.
  useEffect(() => {
    if (!focused || !senderId) return;
    if (messagesWith(contactId)[0]?.messageId !== place.oldest) {
      send(messageActions.setConversationMessages(contactId, []));
      Object.assign(place, { next: NEWEST, oldest: undefined });
    }
    load(NEWEST);
  }, [focused, senderId, contactId, place, load]);

  useEffect(() => {
    const change = ({ message }: { message: object }) => {
      const changed = sanitizeMessage(message);
      if (changed.conversationId !== contactId) return;
      send(messageActions.updateMessage(contactId, changed.messageId, changed));
    };
    const ends = [
      events.on('DidSaveReceivedChatMessage', ({ message }) => {
        const saved = sanitizeMessage(message);
        if (saved.from !== contactId && saved.to !== contactId) return;
        send(messageActions.addMessage(contactId, saved));
      }),
      events.on('DidUpdateMessageStatus', change),
      events.on('DidUpdateMessageContent', change),
    ];
    return () => {
      for (const end of ends) end();
      place.wanted = undefined;
    };
  }, [contactId, place]);

  const loadOlder = useCallback(() => {
    if (!place.wanted && place.next !== NEWEST) load(place.next);
  }, [load, place]);
  const retry = useCallback(() => load(NEWEST), [load]);
  return { messages: loaded ? messages : nothing, loaded, noMore, failed, loadOlder, retry };
}

/** Merges a page into the list, in the order of time. */
function joined(list: KMMessage[], page: KMMessage[]): KMMessage[] {
  const [oldest, newest] = [page[0], page.at(-1)];
  if (!oldest || !newest) return list;
  const near = list.filter((message) => byTime(message, oldest) >= 0 && byTime(message, newest) <= 0);
  const known = new Set(near.map(({ messageId }) => messageId));
  const missing = page.filter(({ messageId }) => !known.has(messageId));
  return missing.length ? [...missing, ...list].sort(byTime) : list;
}
