import type { ReactNode } from 'react';
import {
  Image,
  type ImageSourcePropType,
  Pressable,
  ScrollView,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
} from 'react-native';
import closeIcon from '../image/modal_close.png';
import mark from '../image/modal_tip.png';
import { themeConstants } from '../theme';
import { Layer } from './Layer';

interface GateCardProps {
  title?: string;
  description?: string;
  /** The picture, or whatever stands in its place. */
  icon?: ImageSourcePropType;
  children?: ReactNode;
  buttons: { title?: string; onPress?: () => void }[];
  onClose?: () => void;
}

/** The width of a gate card's content on this screen. */
export function useGateWidth() {
  return (useWindowDimensions().width * 295) / 375 - 30;
}

/** The card that says what a member lacks for an action, and the way there. */
export function GateCard({ title, description, icon, children, buttons, onClose }: GateCardProps) {
  const width = useGateWidth();
  return (
    <View style={[styles.card, { width: width + 30 }]}>
      <ScrollView style={styles.scroller} contentContainerStyle={styles.content}>
        <Text style={[styles.title, { width }]} role="heading">
          {title}
        </Text>
        <Text style={[styles.description, { width }]}>{description}</Text>
        {icon ? <Image source={icon} style={[styles.picture, { width, height: (width * 36) / 53 }]} /> : null}
        {children}
      </ScrollView>
      <View style={styles.buttons}>
        {buttons.map((button, index) => (
          <Pressable
            // biome-ignore lint/suspicious/noArrayIndexKey: the buttons of a card never change their places
            key={index}
            role="button"
            style={({ pressed }) => [styles.button, index > 0 && styles.second, pressed && styles.pressed]}
            onPress={button.onPress}
          >
            <Text
              numberOfLines={1}
              style={[styles.buttonTitle, index === buttons.length - 1 && styles.leading]}
            >
              {button.title}
            </Text>
          </Pressable>
        ))}
      </View>
      <Image source={mark} style={styles.mark} />
      <Pressable role="button" aria-label="关闭" style={styles.close} onPress={onClose}>
        <Image source={closeIcon} style={styles.closeIcon} />
      </Pressable>
    </View>
  );
}

interface GateProps {
  visible: boolean;
  label?: string;
  /** What the back key does. */
  onRequestClose?: () => void;
  children: ReactNode;
}

/** A gate card in the middle of the dimmed screen, without motion. */
export function Gate({ visible, label, onRequestClose, children }: GateProps) {
  return (
    <Layer visible={visible} label={label} onRequestClose={onRequestClose}>
      <View style={styles.dim}>{children}</View>
    </Layer>
  );
}

const { DIVISION_BACK_COLOR, MAIN_COLOR, TEXT_COLOR } = themeConstants;

const styles = StyleSheet.create({
  dim: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(0, 0, 0, 0.3)' },
  card: { maxHeight: '90%', borderRadius: 10, backgroundColor: themeConstants.WHITE_COLOR },
  scroller: { flexGrow: 0, flexShrink: 1 },
  content: { alignItems: 'center', paddingTop: 40, paddingBottom: 20 },
  title: { fontSize: 20, lineHeight: 26, color: TEXT_COLOR, textAlign: 'center' },
  description: {
    marginTop: 10,
    fontSize: themeConstants.SMALLTITLE_FONT,
    lineHeight: 20,
    color: TEXT_COLOR,
    textAlign: 'center',
  },
  picture: { marginTop: 20 },
  buttons: { flexDirection: 'row' },
  button: {
    flex: 1,
    height: 50,
    justifyContent: 'center',
    paddingHorizontal: 4,
    borderTopWidth: 1,
    borderColor: DIVISION_BACK_COLOR,
  },
  second: { borderLeftWidth: 1 },
  pressed: { opacity: 0.9 },
  buttonTitle: { fontSize: themeConstants.TEXT_FONT, color: MAIN_COLOR, textAlign: 'center' },
  leading: { fontWeight: 'bold' },
  mark: { position: 'absolute', top: -8, left: 15, width: 33, height: 35 },
  // The cross stands 10 from the right and 8 from the top; its touch area reaches further.
  close: { position: 'absolute', top: 0, right: 0, width: 44, height: 44, paddingTop: 8, paddingLeft: 12 },
  closeIcon: { width: 22, height: 22 },
});
