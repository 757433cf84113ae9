import type { MessageBody, MessageExt } from '../records/message';
import { type BodyType, EMMessageBodyType } from './imMessageTypes';

interface MessageKind {
  /** What stands for the message where nothing was written, also in the list of conversations. */
  words: string;
  /** The fields of `ext` that belong to its body. */
  fields?: readonly (keyof MessageExt & keyof MessageBody)[];
}

/** What sets the kinds of chat messages apart; how each is drawn stands in the chat's `bubbles`. */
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

/** A newer app may send kinds that this one doesn't know: they count as text. */
export const kindOf = (type: number | undefined): MessageKind =>
  messageKinds[type as BodyType] ?? messageKinds[EMMessageBodyType.EMMessageBodyTypeText];
