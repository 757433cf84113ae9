import { StyleSheet, View } from 'react-native';
import need from '../../image/jd_alert_back.png';
import closeIcon from '../../image/modal_close.png';
import { screenWidth } from '../../shell/commonUtils';
import { ImageButton } from '../../ui/ImageButton';
import { Gate } from '../../ui/layers/GateCard';

interface JdAlertModalProps {
  visible: boolean;
  onClose: () => void;
  onConfirm: () => void;
}

/** Reminds a founder to say whom they look for. The picture says it all. */
export const JdAlertModal = ({ visible, onClose, onConfirm }: JdAlertModalProps) => (
  <Gate visible={visible} label="写下你要找的人">
    <View>
      <ImageButton image={need} imageStyle={styles.picture} onPress={onConfirm} />
      <ImageButton
        image={closeIcon}
        label="关闭"
        imageStyle={styles.icon}
        buttonStyle={styles.close}
        onPress={onClose}
      />
    </View>
  </Gate>
);

const width = 0.72 * screenWidth;
const styles = StyleSheet.create({
  picture: { width, height: width / 0.75, borderRadius: 10 },
  close: { position: 'absolute', top: 8, right: 10 },
  icon: { width: 22, height: 22 },
});
