import { useMemo, useState } from 'react';
import { member } from '../../shell/member';
import type { RouteParams } from '../../shell/routeParams';
import { store, useAppSelector } from '../../shell/store';
import type { MessageExt } from '../../store/records/message';
import type { ProfileUser } from '../../store/records/profile';

export type ChatParams = RouteParams['Chat'];

/** Who talks to whom. */
export interface Talk {
  contactId: string;
  /** The contact's member number; for the customer service its name. */
  contactNumber: string;
  /** What every message of this chat says of its two sides. */
  ext: Required<Pick<MessageExt, 'senderId' | 'senderNickName' | 'senderAvatar'>> &
    ChatParams['receiverInfo'];
}

/** How the member signs messages; the profile may still be on its way. */
export function signature(user: Partial<ProfileUser> = store.getState().Profile.profile?.user ?? {}) {
  const { name = '', avatar = '' } = user;
  return { senderId: member.chatId, senderNickName: name, senderAvatar: avatar };
}

/** The contact stays the one whom the page was opened for, whatever parameters arrive later. */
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
