/*
 * Draws the alert kept in the store's `Login` state and reports which button was pressed.
 * `showAlert` opens the `Layer` and `alert` fills the `Card`. The buttons, the close button and
 * the closing of the page all send `showHideAlert(false)`, so the component holds no state of its
 * own. A button then passes its `redirect` to `onPress`, and the owner decides what to do with it.
 */
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useAppSelector, useSend } from '../../shell/store';
import { showHideAlert } from '../../store/actions/loginActions';
import type { GlobalAlert, Redirect } from '../../store/records/common';
import { themeConstants } from '../../theme';
import { CloseButton } from '../CloseButton';
import { TextButton } from '../TextButton';
import { WidePicture } from '../WidePicture';
import { Layer } from './Layer';

interface GlobalAlertModalProps {
  /** Called with the target of the pressed button. */
  onPress?: (redirect?: Redirect) => void;
}

/** The dialog that an answer of the service asks the app to show. */
export function GlobalAlertModal({ onPress }: GlobalAlertModalProps) {
  const send = useSend();
  const visible = useAppSelector((state) => state.Login.showAlert);
  // Closing empties this at once, but the `Layer` takes new children only while visible, so the
  // old texts stay on the card until its closing animation ends.
  const alert = useAppSelector((state) => state.Login.alert);
  // `Layer` needs this when the page below closes, because the open state is in the store and
  // would outlast the page. Back and a tap beside the card get no handler, so the alert stays open
  // for them.
  const close = () => send(showHideAlert(false));
  return (
    <Layer visible={visible} kind="alert" label={alert.title} onPageClosed={close}>
      <Card alert={alert} onPress={onPress} onClose={close} />
    </Layer>
  );
}

interface CardProps extends GlobalAlertModalProps {
  alert: GlobalAlert;
  onClose: () => void;
}

function Card({ alert: { title, description, image, buttons = [] }, onPress, onClose }: CardProps) {
  // In a window 375 wide the card is 295 and its text 265.
  const width = useWindowDimensions().width * (295 / 375);
  const inner = { width: width - 30 };
  return (
    <View style={[styles.card, { width }]}>
      <ScrollView style={styles.scroller} contentContainerStyle={styles.content}>
        <Text role="heading" aria-level={2} style={[styles.title, inner]}>
          {title}
        </Text>
        <Text style={[styles.description, inner]}>{description}</Text>
        {image ? <WidePicture uri={image} width={inner.width} style={styles.picture} /> : null}
      </ScrollView>
      <View style={styles.buttons}>
        {buttons.map((button, index) => {
          const cancel = button.type === 'cancel';
          return (
            <TextButton
              // biome-ignore lint/suspicious/noArrayIndexKey: the buttons of an alert never change their places
              key={index}
              title={button.title}
              titleStyle={[styles.label, cancel && styles.cancelLabel]}
              buttonStyle={[styles.button, cancel && styles.cancel]}
              onPress={() => {
                // Closing comes first, so that an alert opened by `onPress` isn't closed by this
                // same press.
                onClose();
                onPress?.(button.redirect);
              }}
            />
          );
        })}
      </View>
      <CloseButton onPress={onClose} />
    </View>
  );
}

/**
 * A label's line height follows the button's height, which centres one line of text. The cancel
 * label uses 48, since its button loses some height to the top border.
 */
const BUTTON_HEIGHT = 50;

const styles = StyleSheet.create({
  card: {
    flexShrink: 1,
    overflow: 'hidden',
    borderRadius: 10,
    backgroundColor: themeConstants.WHITE_COLOR,
  },
  scroller: { flexGrow: 0, flexShrink: 1 },
  content: { alignItems: 'center' },
  title: {
    marginTop: 35,
    color: themeConstants.TEXT_COLOR,
    fontSize: 20,
    lineHeight: 25,
    textAlign: 'center',
    textWrap: 'balance',
  },
  description: {
    marginTop: 10,
    color: themeConstants.TEXT_COLOR,
    fontSize: themeConstants.SMALLTITLE_FONT,
    lineHeight: 20,
    textAlign: 'center',
    textWrap: 'balance',
  },
  picture: { marginTop: 10, marginBottom: 15 },
  buttons: { flexDirection: 'row', height: BUTTON_HEIGHT },
  button: { flex: 1, backgroundColor: themeConstants.MAIN_COLOR },
  label: { color: themeConstants.WHITE_COLOR, lineHeight: BUTTON_HEIGHT, textAlign: 'center' },
  cancel: {
    borderTopWidth: 1,
    borderTopColor: themeConstants.MAIN_COLOR,
    backgroundColor: themeConstants.WHITE_COLOR,
  },
  cancelLabel: { lineHeight: BUTTON_HEIGHT - 2, color: themeConstants.MAIN_COLOR },
});
