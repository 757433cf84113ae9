/*
 * Shows a picture, the notes on the new version and two buttons in a gate that the parent opens
 * and closes. Starting the download is left to the parent.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import rocket from '../../image/update_alertIcon.png';
import { screenWidth } from '../../shell/commonUtils';
import { themeConstants } from '../../theme';
import { Gate, GateButtons } from '../../ui/layers/GateCard';
import { Picture } from '../../ui/Picture';

interface UpdateModalProps {
  visible: boolean;
  /** What is new in the version. */
  description?: string;
  /**
   * Called by the button that ignores the update.
   */
  onClose: () => void;
  onUpdate: () => void;
}

/** Offers a newer version of the app. */
export const UpdateModal = ({ visible, description, onClose, onUpdate }: UpdateModalProps) => (
  <Gate visible={visible} label="发现新版本">
    <View style={styles.card}>
      <Picture source={rocket} style={styles.picture} />
      <ScrollView style={styles.scroller}>
        <Text style={styles.text}>{description}</Text>
      </ScrollView>
      <GateButtons
        buttons={[
          { title: '忽略', onPress: onClose },
          { title: '升级', onPress: onUpdate },
        ]}
      />
    </View>
  </Gate>
);

/**
 * The picture keeps the ratio 285:150 at any screen width. A screen 375 wide gives a card 285 wide
 * and a picture 150 high.
 */
const width = 0.76 * screenWidth;
const { TEXT_COLOR, TEXT_FONT, WHITE_COLOR } = themeConstants;
/**
 * Clipping the card rounds the picture's upper corners too. Notes taller than 200 scroll instead
 * of pushing the buttons down.
 */
const styles = StyleSheet.create({
  card: { width, borderRadius: 10, overflow: 'hidden', backgroundColor: WHITE_COLOR },
  picture: { width, height: (width * 150) / 285 },
  scroller: { maxHeight: 200, marginVertical: 20, paddingHorizontal: 20 },
  text: { fontSize: TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
});
