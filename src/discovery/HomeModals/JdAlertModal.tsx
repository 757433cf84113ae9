/*
 * Shows a picture that is itself the button for going on, with a separate button for closing. The
 * parent controls visibility and receives both presses, as no state is kept here.
 */
import { StyleSheet, View } from 'react-native';
import need from '../../image/jd_alert_back.png';
import { screenWidth } from '../../shell/commonUtils';
import { CloseButton } from '../../ui/CloseButton';
import { ImageButton } from '../../ui/ImageButton';
import { Gate } from '../../ui/layers/GateCard';

interface JdAlertModalProps {
  visible: boolean;
  onClose: () => void;
  onConfirm: () => void;
}

/** Reminds founders to publish whom they are looking for. The text is part of the picture. */
export const JdAlertModal = ({ visible, onClose, onConfirm }: JdAlertModalProps) => (
  <Gate visible={visible} label="写下你要找的人">
    <View>
      <ImageButton image={need} imageStyle={styles.picture} onPress={onConfirm} />
      <CloseButton onPress={onClose} />
    </View>
  </Gate>
);

/**
 * The height follows from the width at 3:4, so a screen 400 wide gives a picture of 288 by 384.
 */
const width = 0.72 * screenWidth;
const styles = StyleSheet.create({
  picture: { width, height: width / 0.75, borderRadius: 10 },
});
