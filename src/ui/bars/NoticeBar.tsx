import { useState } from 'react';
import { type StyleProp, StyleSheet, Text, type TextStyle, View } from 'react-native';
import announce from '../../image/swipe_announce_icon.png';
import closeIcon from '../../image/swipe_close_icon.png';
import warn from '../../image/warn_icon.png';
import { storage } from '../../platform/storage';
import { useOnce } from '../../shell/useOnce';
import { themeConstants } from '../../theme';
import { Picture } from '../Picture';
import { Touch } from '../Touch';

interface NoticeBarProps {
  title?: string;
  titleStyle?: StyleProp<TextStyle>;
  /** Text to the left of the cross. */
  tail?: string;
  onPress?: () => void;
  onClose?: () => void;
  show?: boolean;
  /** The storage key for the time of closing. The bar then stays hidden for three days. */
  storeKey?: string;
  /** "warning" is red and can't be closed. */
  type?: string;
}

const THREE_DAYS = 259_200_000;

/** A notice of one line. */
export function NoticeBar(props: NoticeBarProps) {
  const { storeKey, show, onClose } = props;
  const [due, setDue] = useState(false);
  // Checks only once, when the bar appears, whether to show the notice.
  useOnce(() => {
    if (!storeKey || !show) return;
    storage.get(storeKey).then(
      (closed) => setDue(closed === null || Date.now() - Number(closed) > THREE_DAYS),
      () => setDue(true),
    );
  });

  if (!(storeKey ? due : show)) return null;

  const warning = props.type === 'warning';
  const close = () => {
    if (storeKey) storage.set(storeKey, String(Date.now())).catch(console.warn);
    setDue(false);
    onClose?.();
  };
  return (
    <View style={[styles.bar, warning && styles.warning]}>
      <Touch dim={0.9} hitSlop={reach} style={styles.notice} onPress={props.onPress}>
        <Picture source={warning ? warn : announce} label="" style={styles.mark} />
        <Text numberOfLines={1} style={[styles.text, warning && styles.onRed, props.titleStyle]}>
          {props.title}
        </Text>
      </Touch>
      {warning ? null : (
        <Touch
          // The label begins with the visible text, so that voice control finds the button by it.
          label={props.tail ? `${props.tail}，关闭通知` : '关闭通知'}
          hitSlop={{ ...reach, left: 14, right: 15 }}
          style={styles.close}
          onPress={close}
        >
          {props.tail ? <Text style={styles.text}>{props.tail}</Text> : null}
          <Picture source={closeIcon} style={styles.mark} />
        </Touch>
      )}
    </View>
  );
}

const reach = { top: 15, bottom: 15 };

const { MAIN_COLOR, RED_COLOR, WHITE_COLOR, SMALLTITLE_FONT } = themeConstants;
const styles = StyleSheet.create({
  bar: {
    width: '100%',
    height: 25,
    paddingHorizontal: 15,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 10,
    backgroundColor: '#eff5ff',
  },
  warning: { backgroundColor: RED_COLOR },
  notice: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 4 },
  mark: { width: 15, height: 15 },
  text: { flexShrink: 1, fontSize: SMALLTITLE_FONT, lineHeight: 18, color: MAIN_COLOR },
  onRed: { color: WHITE_COLOR },
  close: { flexShrink: 0, flexDirection: 'row', alignItems: 'center', gap: 4 },
});
