import type { ReactNode, Ref } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import mark from '../../image/modal_tip.png';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { themeConstants } from '../../theme';
import { CloseButton } from '../CloseButton';
import { Picture } from '../Picture';
import { TextButton } from '../TextButton';
import { Layer } from './Layer';

interface GateCardProps {
  title?: string;
  description?: string;
  /** Shown below the description, followed by `children`. */
  icon?: number;
  children?: ReactNode;
  buttons?: { title?: string; onPress?: () => void }[];
  /** Shown instead of the buttons. */
  footer?: ReactNode;
  onClose?: () => void;
}

/** A card that says what a member needs for an action, with a button that leads there. */
export function GateCard(props: GateCardProps) {
  const { title, description, icon, children, buttons, footer, onClose } = props;
  return (
    <View style={styles.card}>
      <ScrollView style={styles.scroller} contentContainerStyle={styles.content}>
        <Text style={styles.title} role="heading" aria-level={2}>
          {title}
        </Text>
        {description ? <Text style={styles.description}>{description}</Text> : null}
        {icon ? <Picture source={icon} style={styles.picture} /> : null}
        {children}
      </ScrollView>
      {buttons ? <GateButtons buttons={buttons} /> : footer}
      <Picture source={mark} style={styles.mark} />
      <CloseButton onPress={onClose} />
    </View>
  );
}

/** The buttons side by side at the bottom of a card. The last one is highlighted. */
export function GateButtons({ buttons }: Required<Pick<GateCardProps, 'buttons'>>) {
  return (
    <View style={styles.buttons}>
      {buttons.map((button, index) => (
        <TextButton
          // biome-ignore lint/suspicious/noArrayIndexKey: the buttons of a card never change their places
          key={index}
          title={button.title}
          largestScale={1.4}
          titleStyle={[styles.buttonTitle, index === buttons.length - 1 && styles.leading]}
          buttonStyle={[styles.button, index > 0 && styles.second]}
          onPress={button.onPress}
        />
      ))}
    </View>
  );
}

interface GateProps {
  visible: boolean;
  label?: string;
  /** Called when the back key is pressed. */
  onRequestClose?: () => void;
  /** The whole content, for taking a picture of it. */
  ref?: Ref<View>;
  children: ReactNode;
}

/** Shows a `GateCard` in the middle of the dimmed screen, without animation. */
export function Gate({ visible, label, onRequestClose, ref, children }: GateProps) {
  return (
    <Layer visible={visible} label={label} onRequestClose={onRequestClose}>
      <View ref={ref} collapsable={false} style={styles.dim}>
        {children}
      </View>
    </Layer>
  );
}

/** The width of a card's content. */
export const GATE_WIDTH = (screenWidth * 295) / 375 - 30;

const { DIVISION_BACK_COLOR, MAIN_COLOR, TEXT_COLOR } = themeConstants;

const styles = StyleSheet.create({
  dim: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(0, 0, 0, 0.3)' },
  card: {
    width: GATE_WIDTH + 30,
    maxHeight: '90%',
    borderRadius: 10,
    backgroundColor: themeConstants.WHITE_COLOR,
  },
  scroller: { flexGrow: 0, flexShrink: 1 },
  content: { alignItems: 'center', paddingTop: 40, paddingBottom: 20 },
  title: {
    width: GATE_WIDTH,
    fontSize: 20,
    lineHeight: 26,
    color: TEXT_COLOR,
    textAlign: 'center',
    textWrap: 'balance',
  },
  description: {
    width: GATE_WIDTH,
    marginTop: 10,
    fontSize: themeConstants.SMALLTITLE_FONT,
    lineHeight: 20,
    color: TEXT_COLOR,
    textAlign: 'center',
    textWrap: 'balance',
  },
  picture: { width: GATE_WIDTH, height: (GATE_WIDTH * 36) / 53, marginTop: 20 },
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
  buttonTitle: { fontSize: themeConstants.TEXT_FONT, color: MAIN_COLOR, textAlign: 'center' },
  leading: { fontWeight: 'bold' },
  mark: { position: 'absolute', top: -8, left: 15, width: 33, height: 35 },
});
