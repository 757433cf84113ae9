import type { MessageBody, MessageExt } from '../records/message';
import { type BodyType, EMMessageBodyType } from './imMessageTypes';

interface MessageKind {
  /** Shown instead of a text, also in the list of chats. */
  words: string;
  /** The fields that are copied from `ext` into the message's body. */
  fields?: readonly (keyof MessageExt & keyof MessageBody)[];
}

/** The differences between the kinds of chat messages. `bubbles` in the chat's folder draws them. */
const messageKinds: Record<BodyType, MessageKind> = {
  [EMMessageBodyType.EMMessageBodyTypeText]: { words: '' },
  [EMMessageBodyType.EMMessageBodyTypeImage]: { words: '[图片]' },
  [EMMessageBodyType.EMMessageBodyTypeVoice]: { words: '[语音]' },
  [EMMessageBodyType.EMMessageBodyTypeLocation]: { words: '[位置]' },
  [EMMessageBodyType.KMMessageBodyTypeFile]: { words: '[文件]' },
  [EMMessageBodyType.KMMessageBodyTypeWechat]: {
    words: '[交换微信号]',
    fields: ['status', 'account', 'isAnswer'],
  },
  [EMMessageBodyType.KMMessageBodyTypePhone]: {
    words: '[交换手机号]',
    fields: ['status', 'account', 'isAnswer'],
  },
  [EMMessageBodyType.KMMessageBodyTypeIntroduction]: { words: '[极速联系]', fields: ['intr'] },
};

/** Newer versions of the app may send unknown kinds, which are shown as text. */
export const kindOf = (type: number | undefined): MessageKind =>
  messageKinds[type as BodyType] ?? messageKinds[EMMessageBodyType.EMMessageBodyTypeText];
