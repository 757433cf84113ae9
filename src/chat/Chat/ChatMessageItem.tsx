import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import failedMark from '../../image/chat_failed.png';
import map from '../../image/chat_map.png';
import voice from '../../image/chat_voice.png';
import ownVoice from '../../image/chat_voice_own.png';
import noAvatar from '../../image/no_avatar.png';
import speed from '../../image/small_speed.png';
import ownSpeed from '../../image/small_speed_own.png';
import type { KMMessage } from '../../store/records/message';
import { EMMessageBodyType, EMMessageDirection, KMMessageStatus } from '../../store/types/imMessageTypes';
import { palette, themeConstants } from '../../theme';
import { FallbackImage } from '../../ui/FallbackImage';
import { ImageButton } from '../../ui/ImageButton';
import { memoRow } from '../../ui/memoRow';
import { Picture } from '../../ui/Picture';
import { Touch } from '../../ui/Touch';
import { bubbleStyles } from './bubbleStyles';
import { ExchangeCard, type ExchangeCardActions } from './ExchangeCard';
import { PictureBubble } from './PictureBubble';
import { TextBubble } from './TextBubble';

export interface ChatActions extends ExchangeCardActions {
  /** Where the picture lies, whether it was fetched already, and its message. */
  onPreviewImage?: (path: string, downloadStatus: number | undefined, messageId: string) => void;
  onResendMessage?: (message: KMMessage) => void;
  onPlayVoice?: (message: KMMessage) => void;
  onLoacation?: (latitude?: number, longitude?: number) => void;
  onReceiverAvatar?: () => void;
  onLongPress?: (text: string) => void;
  onURLS?: (links: string[]) => void;
}

interface ChatMessageItemProps extends ChatActions {
  message: KMMessage;
  /** The time over the message, where there is one. */
  time?: string;
  receiverAvatar?: string;
  receiverName: string;
  senderAvatar?: string;
}

const { EMMessageDirectionReceive } = EMMessageDirection;
const { KMMessageStatusPending, KMMessageStatusFailed } = KMMessageStatus;

/** One message with its sender and its state. */
export const ChatMessageItem = memoRow(function ChatMessageItem(props: ChatMessageItemProps) {
  const { message, time, receiverName } = props;
  const received = message.direction === EMMessageDirectionReceive;
  return (
    <View>
      {time ? <Text style={styles.time}>{time}</Text> : null}
      <View
        role="group"
        aria-label={received ? receiverName : '我'}
        style={[styles.row, !received && styles.own]}
      >
        {received ? (
          <ImageButton
            image={{ uri: props.receiverAvatar }}
            label={`${receiverName}的主页`}
            imageStyle={styles.avatar}
            onPress={props.onReceiverAvatar}
          />
        ) : (
          <FallbackImage source={{ uri: props.senderAvatar }} alt={noAvatar} style={styles.avatar} />
        )}
        <Content {...props} />
        <StatusMark message={message} onResendMessage={props.onResendMessage} />
      </View>
    </View>
  );
});

function Content(props: ChatMessageItemProps) {
  const { message } = props;
  const { body } = message;
  const received = message.direction === EMMessageDirectionReceive;
  switch (body.type) {
    case EMMessageBodyType.EMMessageBodyTypeText:
      return (
        <TextBubble
          text={body.text}
          received={received}
          onLongPress={props.onLongPress}
          onURLS={props.onURLS}
        />
      );
    case EMMessageBodyType.EMMessageBodyTypeImage:
      return <PictureBubble message={message} onPreviewImage={props.onPreviewImage} />;
    case EMMessageBodyType.KMMessageBodyTypeWechat:
    case EMMessageBodyType.KMMessageBodyTypePhone:
      return <ExchangeCard {...props} contactName={props.receiverName} />;
    case EMMessageBodyType.KMMessageBodyTypeIntroduction:
      return (
        <View style={[bubbleStyles.bubble, !received && bubbleStyles.own]}>
          <Text style={[bubbleStyles.text, !received && bubbleStyles.ownText]}>{body.intr}</Text>
          <View style={[styles.source, !received && styles.ownSource]}>
            <Picture source={received ? speed : ownSpeed} />
            <Text style={[styles.sourceText, !received && bubbleStyles.ownText]}>该信息通过极速联系发送</Text>
          </View>
        </View>
      );
    case EMMessageBodyType.EMMessageBodyTypeVoice: {
      const width = Math.min(240, Math.max(70, ((body.duration ?? 30) / 60) * 240));
      return (
        <Touch
          label={`语音，${body.duration ?? 0} 秒`}
          style={[bubbleStyles.bubble, styles.voice, !received && bubbleStyles.own, { width }]}
          onPress={() => props.onPlayVoice?.(message)}
        >
          <Picture source={received ? voice : ownVoice} />
          <Text
            style={[bubbleStyles.text, !received && bubbleStyles.ownText]}
          >{`${body.duration ?? 0}"`}</Text>
        </Touch>
      );
    }
    case EMMessageBodyType.EMMessageBodyTypeLocation:
      return (
        <Touch style={styles.location} onPress={() => props.onLoacation?.(body.latitude, body.longitude)}>
          <Text numberOfLines={1} style={styles.address}>
            {`当前位置：${body.address ?? ''}`}
          </Text>
          <Picture source={map} />
        </Touch>
      );
    default:
      return null;
  }
}

function StatusMark({ message, onResendMessage }: Pick<ChatMessageItemProps, 'message' | 'onResendMessage'>) {
  if (message.status === KMMessageStatusPending) {
    return <ActivityIndicator size="small" color={themeConstants.ASSIST_COLOR} style={styles.mark} />;
  }
  if (message.status !== KMMessageStatusFailed) return null;
  return (
    <Touch
      label="没有发出，重新发送"
      hitSlop={12}
      style={styles.mark}
      onPress={() => onResendMessage?.(message)}
    >
      <Picture source={failedMark} />
    </Touch>
  );
}

const { WHITE_COLOR, MINITEXT_FONT, SUNTEXT_FONT, TEXT_COLOR } = themeConstants;
const styles = StyleSheet.create({
  time: {
    marginBottom: -4,
    fontSize: MINITEXT_FONT,
    lineHeight: 30,
    color: palette.caption,
    textAlign: 'center',
  },
  row: { flexDirection: 'row', gap: 10, paddingHorizontal: 15, paddingVertical: 8 },
  own: { flexDirection: 'row-reverse' },
  avatar: { width: 42, height: 42, borderRadius: 21 },
  mark: { alignSelf: 'center', width: 20, height: 20 },
  source: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    marginTop: 8,
    paddingTop: 8,
    borderTopWidth: 1,
    borderTopColor: themeConstants.LINE_BORDER_COLOR,
  },
  ownSource: { borderTopColor: 'rgba(255, 255, 255, 0.4)' },
  sourceText: { fontSize: MINITEXT_FONT, lineHeight: 16, color: palette.caption },
  voice: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  location: { width: 200, overflow: 'hidden', borderRadius: 8, backgroundColor: WHITE_COLOR },
  address: {
    paddingHorizontal: 12,
    paddingVertical: 8,
    fontSize: SUNTEXT_FONT,
    lineHeight: 20,
    color: TEXT_COLOR,
  },
});
