import { handOver } from './handOver';
import { storage } from './storage';

/** What the chat shows of a contact. */
export interface ChatContact {
  ChatUserId: string;
  ChatUserNick: string;
  ChatUserPic: string;
}

/** The chat's own store on this device. */
export const KMEMModule = handOver('KMEMModule', {
  /** Tells the name and picture of a contact before there is a conversation. */
  saveUserInfoToLocal(contact: ChatContact) {
    storage.set(`chat_contact_${contact.ChatUserId}`, JSON.stringify(contact)).catch(console.warn);
  },
});
