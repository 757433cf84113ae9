import { useEffect, useMemo, useState } from 'react';
import { SessionManager } from '../../shell/SessionManager';
import { send, useAppSelector } from '../../shell/store';
import { fetchProfileData } from '../../store/actions/profileActions';
import type { MessageExt } from '../../store/records/message';

export interface ChatParams {
  /** The contact's chat id. */
  contactId: string;
  receiverInfo: Required<Pick<MessageExt, 'receiverId' | 'receiverNickName' | 'receiverAvatar'>>;
  /** Given by whoever lists conversations: this one is then marked as read. */
  conversationId?: string;
  /** Called when the chat closes. */
  fetchUnread?: () => void;
}

/** Who talks to whom. */
export interface Talk {
  contactId: string;
  /** The contact's member number; for the customer service its name. */
  contactNumber: string;
  /** What every message of this chat says of its two sides. */
  ext: Required<Pick<MessageExt, 'senderId' | 'senderNickName' | 'senderAvatar'>> &
    ChatParams['receiverInfo'];
}

/** The contact stays the one whom the page was opened for, whatever parameters arrive later. */
export function useTalk({ contactId: given = '', receiverInfo }: Partial<ChatParams>): Talk {
  const [contactId] = useState(given);
  const me = useAppSelector(({ Profile }) => Profile.profile?.user);
  const { number, name: senderNickName = '', avatar: senderAvatar = '' } = me ?? {};
  const { receiverNickName = '', receiverAvatar = '' } = receiverInfo ?? {};
  useEffect(() => {
    if (!number) send(fetchProfileData());
  }, []);
  return useMemo(() => {
    // The profile may still be on its way.
    const senderId = number ? `kinmora${number}` : (SessionManager.getCurrentUserId() ?? '');
    const receiver = { receiverId: contactId, receiverNickName, receiverAvatar };
    const ext = { senderId, senderNickName, senderAvatar, ...receiver };
    return { contactId, contactNumber: contactId.replace('kinmora', ''), ext };
  }, [contactId, number, senderNickName, senderAvatar, receiverNickName, receiverAvatar]);
}
