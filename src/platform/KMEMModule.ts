import {
  chatIdOf,
  type KMChatConversation,
  type KMMessage,
  type MessageBody,
  type MessageExt,
} from '../store/records/message';
import { EMDownloadStatus, EMMessageBodyType, type MessageStatus } from '../store/types/imMessageTypes';
import { kindOf } from '../store/types/messageKinds';
import { chatOwner } from './chatOwner';
import { type ContentUpdate, createChatStore, type IncomingMessage } from './chatStore/chatStore';
import { database } from './chatStore/open';
import { deviceType } from './device';
import { deviceId } from './deviceId';
import { handOver } from './handOver';
import { WebSocketManagerModule } from './WebSocketManagerModule';
import { windows } from './windows';

/** The fields of a contact that the chat shows. */
export interface ChatContact {
  ChatUserId: string;
  ChatUserNick: string;
  ChatUserPic: string;
}

interface MessageFields {
  senderId: string;
  receiverId: string;
  message: string;
  conversationId: string;
  ext: MessageExt;
}

/** The fields of a picture message, including names and pictures of both members. */
export interface PictureFields extends MessageExt {
  conversationId: string;
  imageRemoteUrl: string;
  thumbnailRemoteUrl?: string;
  imageLocalPath?: string;
  imageFileURI?: string;
  imageOriginalURI?: string;
  imageFilePath?: string;
}

type Callback<Value> = (value?: Value) => void;

/** The chat store of this app. The company's native module has its own. */
export const chatStore = createChatStore(database, () => chatOwner.id());

/** Passes the result to the callback. After an error, it is called without a result. */
function answer<Value>(work: Promise<Value | undefined>, callback?: Callback<Value>) {
  work.then(callback, (error) => {
    console.warn('The chat store has failed:', error);
    callback?.();
  });
}

/** The chats on this device. */
export const KMEMModule = handOver('KMEMModule', {
  /** Rejects if the message can't be stored. The app then doesn't confirm it, so the service sends it again. */
  async saveKMMessage(message: IncomingMessage): Promise<KMMessage> {
    const saved = await chatStore.save(message);
    windows.tell('chats');
    return saved;
  },

  updateKMMessage(
    {
      messageId,
      status,
      serverMessageId,
    }: { messageId: string; status: MessageStatus; serverMessageId: string },
    callback: Callback<KMMessage>,
  ) {
    answer(chatStore.setStatus(messageId, status, serverMessageId), callback);
  },

  updateMessageContent(update: ContentUpdate, callback: Callback<KMMessage>) {
    answer(chatStore.setContent(update), callback);
  },

  /**
   * Returns one page, oldest message first. "0" stands for the newest page, any other number for the one before
   * it.
   */
  getMessagesWithParams(
    {
      userId,
      contactId,
      startMessageId,
    }: { userId: string; contactId: string; startMessageId: string; conversationId?: string },
    callback: (error: unknown, noMore: boolean, messages: KMMessage[], lastMessageId: string) => void,
  ) {
    chatStore.history(userId, contactId, Number(startMessageId) || 0).then(
      ({ noMore, messages, lastId }) => callback(null, noMore, messages, String(lastId)),
      (error) => callback(error, false, [], startMessageId),
    );
  },

  createMessage({ message, ...fields }: MessageFields, callback: Callback<KMMessage>) {
    answer(chatStore.create({ ...fields, message }), callback);
  },

  createImageMessage(fields: PictureFields, callback: Callback<KMMessage>) {
    const { conversationId, imageRemoteUrl, thumbnailRemoteUrl, imageLocalPath, ...others } = fields;
    const { imageFileURI, imageOriginalURI, imageFilePath, ...ext } = others;
    const body: Partial<MessageBody> = {
      type: EMMessageBodyType.EMMessageBodyTypeImage,
      imageRemoteUrl,
      thumbnailRemoteUrl,
      imageLocalPath: imageLocalPath ?? imageFileURI ?? imageOriginalURI ?? imageFilePath,
      // Set because the full picture is already on this device.
      downloadStatus: EMDownloadStatus.EMDownloadStatusSucceed,
    };
    answer(
      chatStore.create({
        senderId: ext.senderId ?? '',
        conversationId,
        message: kindOf(body.type).words,
        ext,
        body,
      }),
      callback,
    );
  },

  /** Stores the message and sends it. */
  createAndSendMessage({
    conversationId,
    message,
    ext,
  }: Pick<MessageFields, 'conversationId' | 'message' | 'ext'>) {
    const send = async () => {
      const senderId = (await chatOwner.id()) ?? '';
      const record = await chatStore.create({ senderId, conversationId, message, ext: { ...ext, senderId } });
      WebSocketManagerModule.sendMessage(JSON.stringify(record));
    };
    answer(send());
  },

  downloadBigImage(messageId: string, callback: Callback<KMMessage>) {
    const download = async () => {
      const url = (await chatStore.find(messageId))?.body.imageRemoteUrl;
      if (!url) return undefined;
      const { fetchPicture } = await import('./measurePicture');
      if (!(await fetchPicture(url))) return undefined;
      return chatStore.setBody(messageId, {
        localPath: url,
        downloadStatus: EMDownloadStatus.EMDownloadStatusSucceed,
      });
    };
    answer(download(), callback);
  },

  findKMChatConversationWithContactIdAndUserId(
    contactId: string,
    userId: string,
    callback: Callback<KMChatConversation>,
  ) {
    answer(chatStore.conversation(userId, contactId), callback);
  },

  getAllConversations(number: number | string, callback: (conversations: KMChatConversation[]) => void) {
    answer(chatStore.conversations(chatIdOf(number)), (found) => callback(found ?? []));
  },

  getUnreadMessageCount(number: number | string, callback: (count: number) => void) {
    answer(chatStore.unread(chatIdOf(number)), (count) => callback(count ?? 0));
  },

  markConversationAsRead: (conversationId: string) =>
    answer(chatStore.markRead(conversationId).then(() => windows.tell('chats'))),

  cleanCurrentConversation: () => chatStore.closeChat(),

  removeConversation: (conversationId: string): Promise<void> =>
    chatStore
      .removeConversation(conversationId)
      .then(() => windows.tell('chats'))
      .catch(console.warn),

  /** Stores a contact's name and picture, even if there is no chat with them yet. */
  saveUserInfoToLocal({ ChatUserId: id, ChatUserNick: name, ChatUserPic: avatar }: ChatContact) {
    answer(chatStore.saveContact({ id, name, avatar }));
  },

  updateCurrentUserAvatar: (avatar: string, id: string) =>
    answer(chatStore.saveContact({ id, name: '', avatar })),

  /**
   * Returns what identifies this device for push messages: its type, as parts separated by commas, and its
   * token.
   */
  loginPushService(_alias: string, callback: (deviceType: string, deviceToken: string) => void) {
    deviceId().then((id) => callback(deviceType, id), console.warn);
  },
});
