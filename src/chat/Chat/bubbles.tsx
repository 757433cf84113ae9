/*
 * Draws the content of one message, choosing the component by the type in its body. `Bubble` hands
 * the same props to whichever component it finds, and each takes what it needs: the body for its
 * content, `received` for its colours and icons, and the optional callbacks for taps. Text, file
 * and unknown messages share one path, in which `wordsOf` turns the message into a string for
 * TextBubble.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import map from '../../image/chat_map.png';
import voice from '../../image/chat_voice.png';
import ownVoice from '../../image/chat_voice_own.png';
import speed from '../../image/small_speed.png';
import ownSpeed from '../../image/small_speed_own.png';
import { between } from '../../shell/commonUtils/between';
import type { KMMessage } from '../../store/records/message';
import { type BodyType, EMMessageBodyType } from '../../store/types/imMessageTypes';
import { palette, themeConstants } from '../../theme';
import { Picture } from '../../ui/Picture';
import { Touch } from '../../ui/Touch';
import { bubbleStyles } from './bubbleStyles';
import { ExchangeCard, type ExchangeCardActions } from './ExchangeCard';
import { PictureBubble } from './PictureBubble';
import { TextBubble } from './TextBubble';
import { wordsOf } from './wordsOf';

/**
 * The callbacks are optional and called with `?.`, so a bubble without a handler still renders and
 * a tap on it does nothing.
 */
export interface BubbleActions extends ExchangeCardActions {
  /** Called with the picture's address, whether it has been downloaded, and the message's id. */
  onPreviewImage?: (path: string, downloadStatus: number | undefined, messageId: string) => void;
  onPlayVoice?: (message: KMMessage) => void;
  onLoacation?: (latitude?: number, longitude?: number) => void;
  onLongPress?: (text: string) => void;
  onURLS?: (links: string[]) => void;
}

/**
 * The common props of the components in the table below. A new component has to accept them,
 * because `Bubble` can't tell which one it renders.
 */
interface BubbleProps extends BubbleActions {
  message: KMMessage;
  received: boolean;
  receiverName: string;
}

/**
 * Takes `message` out of the props, because TextBubble expects a finished string. The rest, such
 * as the link and long press handlers, passes through.
 */
const WordsBubble = ({ message, ...props }: BubbleProps) => <TextBubble {...props} text={wordsOf(message)} />;

const IntroductionBubble = ({ message, received }: BubbleProps) => (
  <View style={[bubbleStyles.bubble, !received && bubbleStyles.own]}>
    <Text style={[bubbleStyles.text, !received && bubbleStyles.ownText]}>{message.body.intr}</Text>
    <View style={[styles.source, !received && styles.ownSource]}>
      <Picture source={received ? speed : ownSpeed} />
      <Text style={[styles.sourceText, !received && bubbleStyles.ownText]}>该信息通过极速联系发送</Text>
    </View>
  </View>
);

/**
 * The width grows with the length of the recording, so longer messages look longer.
 */
function VoiceBubble({ message, received, onPlayVoice }: BubbleProps) {
  const { duration } = message.body;
  // Gives 4 points per second: 30 seconds make 120 and 60 make 240. 15 seconds would make 60,
  // which is below the lower limit of 70. A missing duration is sized like 30 seconds, although
  // the label and the text show 0.
  const width = between(((duration ?? 30) / 60) * 240, 70, 240);
  return (
    <Touch
      label={`语音，${duration ?? 0} 秒`}
      style={[bubbleStyles.bubble, styles.voice, !received && bubbleStyles.own, { width }]}
      onPress={() => onPlayVoice?.(message)}
    >
      <Picture source={received ? voice : ownVoice} />
      <Text style={[bubbleStyles.text, !received && bubbleStyles.ownText]}>{`${duration ?? 0}"`}</Text>
    </Touch>
  );
}

/**
 * The coordinates may be undefined, so a handler must not rely on them. A missing address leaves
 * just the prefix.
 */
const LocationBubble = ({ message: { body }, onLoacation }: BubbleProps) => (
  <Touch style={styles.location} onPress={() => onLoacation?.(body.latitude, body.longitude)}>
    <Text numberOfLines={1} style={styles.address}>
      {`当前位置：${body.address ?? ''}`}
    </Text>
    <Picture source={map} />
  </Touch>
);

/** The component for each kind of message. */
const bubbles: Record<BodyType, (props: BubbleProps) => ReactNode> = {
  [EMMessageBodyType.EMMessageBodyTypeText]: WordsBubble,
  [EMMessageBodyType.EMMessageBodyTypeImage]: PictureBubble,
  [EMMessageBodyType.EMMessageBodyTypeVoice]: VoiceBubble,
  [EMMessageBodyType.EMMessageBodyTypeLocation]: LocationBubble,
  [EMMessageBodyType.KMMessageBodyTypeFile]: WordsBubble,
  [EMMessageBodyType.KMMessageBodyTypeWechat]: ExchangeCard,
  [EMMessageBodyType.KMMessageBodyTypePhone]: ExchangeCard,
  [EMMessageBodyType.KMMessageBodyTypeIntroduction]: IntroductionBubble,
};

/** Kinds that only newer versions know are shown as text. */
export function Bubble(props: BubbleProps) {
  // The table covers every `BodyType` at compile time, but a stored or received message can carry
  // another number at run time. Without the fallback, React would get undefined as a component and
  // throw.
  const Known = bubbles[props.message.body.type] ?? WordsBubble;
  // Rendered as an element and not called as a function, so that the hooks of PictureBubble belong
  // to their own component and not to `Bubble`.
  return <Known {...props} />;
}

const { SUNTEXT_FONT, MINITEXT_FONT, TEXT_COLOR, WHITE_COLOR } = themeConstants;
const styles = StyleSheet.create({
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
