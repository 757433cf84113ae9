import { type ChatContact, KMEMModule } from '../platform/KMEMModule';
import type { UserRecord } from '../store/records/member';
import { chatIdOf } from '../store/records/message';

type Contact = Pick<UserRecord, 'number' | 'name' | 'avatar'>;

/** Lets the chat know a member before the first message. */
export function introduceToChat({ number, name, avatar }: Contact): void {
  const contact: ChatContact = { ChatUserId: chatIdOf(number), ChatUserNick: name, ChatUserPic: avatar };
  KMEMModule.saveUserInfoToLocal(contact);
}

/** The parameters of the route `Chat` for a talk with this member. */
export const chatParams = ({ number, name, avatar }: Contact) => ({
  contactId: chatIdOf(number),
  receiverInfo: { receiverNickName: name, receiverAvatar: avatar, receiverId: chatIdOf(number) },
});
