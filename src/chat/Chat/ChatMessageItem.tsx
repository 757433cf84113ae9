/*
 * Draws one row of the chat: an optional time, the sender's picture, the bubble and a mark for the
 * sending state. The direction of the message decides the side, the picture and whether the
 * picture can be tapped. `Bubble` gets all props passed on, so its actions travel through this row
 * unchanged.
 */
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import failedMark from '../../image/chat_failed.png';
import noAvatar from '../../image/no_avatar.png';
import type { KMMessage } from '../../store/records/message';
import { EMMessageDirection, KMMessageStatus } from '../../store/types/imMessageTypes';
import { palette, themeConstants } from '../../theme';
import { FallbackImage } from '../../ui/FallbackImage';
import { ImageButton } from '../../ui/ImageButton';
import { memoRow } from '../../ui/memoRow';
import { Picture } from '../../ui/Picture';
import { Touch } from '../../ui/Touch';
import { Bubble, type BubbleActions } from './bubbles';

/**
 * All of these are optional. Without a handler, the matching tap does nothing.
 */
export interface ChatActions extends BubbleActions {
  /**
   * Gets the failed message itself, so the handler knows what to send again.
   */
  onResendMessage?: (message: KMMessage) => void;
  onReceiverAvatar?: () => void;
}

interface ChatMessageItemProps extends ChatActions {
  message: KMMessage;
  /** The time shown above the message, if any. */
  time?: string;
  /**
   * May be missing. The member's own picture then falls back to `noAvatar`, whereas the contact's
   * is left to `ImageButton`.
   */
  receiverAvatar?: string;
  /**
   * Also names the row and the picture button for screen readers, where the member's own rows are
   * called 我.
   */
  receiverName: string;
  senderAvatar?: string;
}

const { EMMessageDirectionReceive } = EMMessageDirection;
const { KMMessageStatusPending, KMMessageStatusFailed } = KMMessageStatus;

/** One message with its sender's picture and its sending state. */
export const ChatMessageItem = memoRow(function ChatMessageItem(props: ChatMessageItemProps) {
  const { message, time, receiverName } = props;
  // Any direction other than receiving is drawn as the member's own.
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
        <Bubble {...props} received={received} />
        <StatusMark message={message} onResendMessage={props.onResendMessage} />
      </View>
    </View>
  );
});

/**
 * Shows a spinner while the message is pending and a button to send it again after a failure. In
 * every other state it draws nothing.
 */
function StatusMark({ message, onResendMessage }: Pick<ChatMessageItemProps, 'message' | 'onResendMessage'>) {
  if (message.status === KMMessageStatusPending) {
    return (
      <ActivityIndicator
        size="small"
        color={themeConstants.ASSIST_COLOR}
        style={styles.mark}
        aria-label="发送中"
      />
    );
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

/**
 * The member's own rows run from right to left, so the mark stands left of the bubble. Its width
 * of 20 and margin of -30 add up to -10, which cancels the gap of 10: the bubble keeps its width
 * whether or not there is a mark. The mark begins 30 left of the bubble, within the padding of 45.
 * Changing one of these numbers means changing the others.
 */
const styles = StyleSheet.create({
  time: {
    marginBottom: -4,
    fontSize: themeConstants.MINITEXT_FONT,
    lineHeight: 30,
    color: palette.caption,
    textAlign: 'center',
  },
  row: { flexDirection: 'row', gap: 10, paddingHorizontal: 15, paddingVertical: 8 },
  // Leaves room for the mark of a failed message, so that the text doesn't wrap differently when it disappears.
  own: { flexDirection: 'row-reverse', paddingLeft: 45 },
  avatar: { width: 42, height: 42, borderRadius: 21 },
  mark: { alignSelf: 'center', width: 20, height: 20, marginLeft: -30 },
});
