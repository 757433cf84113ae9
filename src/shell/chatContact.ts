import { type ChatContact, KMEMModule } from '../platform/KMEMModule';
import type { UserRecord } from '../store/records/member';
import { chatIdOf } from '../store/records/message';

type Contact = Pick<UserRecord, 'number' | 'name' | 'avatar'>;

/** Saves a member's name and picture for the chat before the first message. */
export function introduceToChat({ number, name, avatar }: Contact): void {
  const contact: ChatContact = { ChatUserId: chatIdOf(number), ChatUserNick: name, ChatUserPic: avatar };
  KMEMModule.saveUserInfoToLocal(contact);
}

/** Returns the parameters with which `Chat` opens the chat with this member. */
export const chatParams = ({ number, name, avatar }: Contact) => ({
  contactId: chatIdOf(number),
  receiverInfo: { receiverNickName: name, receiverAvatar: avatar, receiverId: chatIdOf(number) },
});
