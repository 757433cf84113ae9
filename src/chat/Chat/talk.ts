import { useMemo, useState } from 'react';
import { member } from '../../shell/member';
import type { RouteParams } from '../../shell/routeParams';
import { store, useAppSelector } from '../../shell/store';
import type { MessageExt } from '../../store/records/message';
import type { ProfileUser } from '../../store/records/profile';

export type ChatParams = RouteParams['Chat'];

/** The two sides of a chat. */
export interface Talk {
  contactId: string;
  /** The contact's member number, or the name of the customer service. */
  contactNumber: string;
  /** Added to every message of this chat: names and pictures of both sides. */
  ext: Required<Pick<MessageExt, 'senderId' | 'senderNickName' | 'senderAvatar'>> &
    ChatParams['receiverInfo'];
}

/** Returns the member's name and picture for messages. They may be missing until the profile has loaded. */
export function signature(user: Partial<ProfileUser> = store.getState().Profile.profile?.user ?? {}) {
  const { name = '', avatar = '' } = user;
  return { senderId: member.chatId, senderNickName: name, senderAvatar: avatar };
}

/** Keeps the contact for whom the page was opened, even if the route's parameters change. */
export function useTalk(params: Partial<ChatParams>): Talk {
  const [{ contactId = '', receiverInfo }] = useState(params);
  const me = useAppSelector(({ Profile }) => Profile.profile?.user);
  const { receiverNickName = '', receiverAvatar = '' } = receiverInfo ?? {};
  return useMemo(() => {
    const receiver = { receiverId: contactId, receiverNickName, receiverAvatar };
    const contactNumber = contactId.replace('kinmora', '');
    return { contactId, contactNumber, ext: { ...signature(me), ...receiver } };
  }, [contactId, me, receiverNickName, receiverAvatar]);
}
