import { useEffect, useRef, useState } from 'react';
import { alert } from '../../platform/dialogs';
import { KMEMModule } from '../../platform/KMEMModule';
import { WebSocketManagerModule } from '../../platform/WebSocketManagerModule';
import { DropDownHolder } from '../../shell/DropDownHolder';
import { send, store } from '../../shell/store';
import * as messageActions from '../../store/actions/messageActions';
import { fetchProfileData } from '../../store/actions/profileActions';
import type { KMMessage, MessageExt } from '../../store/records/message';
import { type CardStatus, EMMessageBodyType, KMMessageBodyStatus } from '../../store/types/imMessageTypes';
import { kindOf } from '../../store/types/messageKinds';
import { sanitizeMessage } from './sanitizeMessage';
import { signature, type Talk } from './talk';
import { useHeartbeat } from './useHeartbeat';
import { messagesWith } from './useHistory';

const { KMMessageBodyStatusAccepted, KMMessageBodyStatusPending } = KMMessageBodyStatus;

/** Checked in code, because the field's own limit doesn't count emoji from the panel. */
export const LONGEST_TEXT = 300;

/** The unsent text of each chat, restored when the member returns to the chat. */
const unsent = new Map<string, string>();

/** The text being typed, and the functions that send messages. */
export function useSending({ contactId, contactNumber, ext }: Talk) {
  const typed = () => unsent.get(contactId) ?? '';
  const [textMessage, setTextMessage] = useState(typed);
  const beat = useHeartbeat(contactNumber);
  const profile = useSenderProfile();

  const onChangeText = (text: string) => {
    if (text.length > LONGEST_TEXT) return;
    unsent.set(contactId, text);
    setTextMessage(text);
  };

  /** Shows a stored message and sends it. */
  function sendMessage(record: KMMessage) {
    const message = sanitizeMessage(record);
    send(messageActions.addMessage(contactId, message));
    hand(message);
    beat();
  }

  /** Stores and shows the text at once, without waiting for the profile or the connection. */
  function create(text: string, card?: MessageExt) {
    const message = text.trim();
    if (!message) return;
    const signed = { ...ext, ...signature(), ...card };
    const { senderId, receiverId } = signed;
    const fields = { senderId, receiverId, message, conversationId: contactId, ext: signed };
    KMEMModule.createMessage(fields, (record) => {
      if (record) {
        sendMessage(record);
        return moveUp(contactId, senderId);
      }
      DropDownHolder.showError('', '消息发送失败，请重试');
      if (!typed()) onChangeText(text);
    });
  }

  function sendTyped() {
    const text = typed();
    onChangeText('');
    create(text);
  }

  /** Answers a request for the WeChat id or phone number. Accepting also sends the member's own. */
  async function answer(message: KMMessage, status: CardStatus) {
    await profile.current;
    const account = store.getState().Profile.profile?.contact_info;
    const now = messagesWith(contactId).find(({ messageId }) => messageId === message.messageId) ?? message;
    if (now.body.status !== KMMessageBodyStatusPending) return;
    const { type } = now.body;
    const accepted = status === KMMessageBodyStatusAccepted;
    const isWechat = type === EMMessageBodyType.KMMessageBodyTypeWechat;
    const ownContact = isWechat ? account?.wechat : account?.phone;
    if (accepted && !account) return DropDownHolder.showError('', '您的资料暂时无法读取，请稍后重试');
    if (accepted && isWechat && !ownContact) {
      const text = '您还未完善微信信息，请先在个人主页填写微信账号，才可以使用该功能哦';
      return alert(null, text, [{ text: '知道了' }], { cancelable: false });
    }
    if (accepted && !ownContact) return DropDownHolder.showError('', '您还没有绑定手机号，暂时无法交换');
    const { messageId, serverMessageId, senderId } = now;
    const answered = { ...now.ext, status };
    const change = (updates: Partial<KMMessage>) =>
      send(messageActions.updateMessage(contactId, messageId, updates));
    change({ ext: answered, body: { ...now.body, status } });
    KMEMModule.updateMessageContent(
      { serverMessageId: serverMessageId || messageId, senderId, ext: answered },
      (stored) => stored && change(sanitizeMessage(stored)),
    );
    if (!accepted) return;
    // Text that the member has already typed is sent with the card.
    const words = typed().trim() || kindOf(type).words;
    onChangeText('');
    create(words, { type, status: KMMessageBodyStatusPending, account: ownContact ?? '', isAnswer: true });
  }

  function resend(message: KMMessage) {
    hand(message);
    DropDownHolder.showSuccess('', '消息已重新发送');
  }

  function sendPicture(record: KMMessage) {
    onChangeText('');
    sendMessage(record);
  }

  const sendReply = (text: string) => create(text);
  return { textMessage, onChangeText, sendTyped, sendReply, sendPicture, answer, resend };
}

/** Loads the member's profile if the chat opens before it is available. */
function useSenderProfile() {
  const profile = useRef<Promise<unknown>>(undefined);
  useEffect(() => {
    if (!store.getState().Profile.profile?.user) profile.current = send(fetchProfileData());
  }, []);
  return profile;
}

/** Reconnects at once if needed, because the member is waiting. */
function hand(message: KMMessage) {
  WebSocketManagerModule.ensureConnection(() => {});
  // If the message was created before the profile had loaded, its name and picture are added now.
  const { senderNickName, senderAvatar } = signature();
  const ext = { ...message.ext, senderNickName, senderAvatar };
  WebSocketManagerModule.sendMessage(JSON.stringify({ ...message, ext }));
}

/** Moves this chat to the top of the list. */
function moveUp(contactId: string, ownId: string) {
  KMEMModule.findKMChatConversationWithContactIdAndUserId(contactId, ownId, (found) => {
    if (!found) return;
    const { conversations } = store.getState().Message;
    const others = conversations.filter(({ conversationId }) => conversationId !== found.conversationId);
    send(messageActions.storeConversations([found, ...others]));
  });
}
