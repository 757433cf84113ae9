import { deviceType } from './device';
import { deviceId } from './deviceId';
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
  /** Names this device to whoever sends push messages: its type, in parts divided by commas, and its token. */
  loginPushService(_alias: string, callback: (deviceType: string, deviceToken: string) => void): void {
    deviceId().then((id) => callback(deviceType, id), console.warn);
  },

  /** Tells the name and picture of a contact before there is a conversation. */
  saveUserInfoToLocal(contact: ChatContact) {
    storage.set(`chat_contact_${contact.ChatUserId}`, JSON.stringify(contact)).catch(console.warn);
  },
});
