/*
 * Shows a QR code in a layer and offers to save it to the album. A press opens an action sheet,
 * its first option starts the saving, and success closes the layer. The picture on the screen is
 * bundled with the app, while the one that is saved comes from settings.serviceAccountCode, so the
 * two have to show the same code.
 */
import { StyleSheet, Text, View } from 'react-native';
import code from '../image/wechat_qrcode.png';
import { actionSheet } from '../platform/dialogs';
import { saveToAlbum } from '../platform/files';
import { settings } from '../settings';
import { DropDownHolder } from '../shell/DropDownHolder';
import { palette, themeConstants } from '../theme';
import { CloseButton } from '../ui/CloseButton';
import { ImageButton } from '../ui/ImageButton';
import { Layer } from '../ui/layers/Layer';

/**
 * The owner decides about visibility. This component only asks to be closed, through onClose.
 */
interface ServiceAccountQRModalProps {
  visible: boolean;
  onClose: () => void;
}

/** Shows the QR code of Kinmora's WeChat service account. Members save it and scan it in WeChat. */
export function ServiceAccountQRModal({ visible, onClose }: ServiceAccountQRModalProps) {
  async function save() {
    try {
      await saveToAlbum(settings.serviceAccountCode);
    } catch (error) {
      // A failure is only logged. Returning here skips the success message and leaves the layer
      // open, so the member can try again.
      return console.warn(error);
    }
    DropDownHolder.showSuccess('', '图片已经成功保存到相册');
    onClose();
  }
  // The index follows the order of the options: 0 saves and 1 cancels. A new option in front would
  // shift both this test and cancelButtonIndex.
  const offerToSave = () =>
    actionSheet(
      { title: '是否保存', options: ['保存', '取消'], cancelButtonIndex: 1 },
      (index) => index === 0 && save(),
    );

  return (
    <Layer visible={visible} kind="alert" label="关注Kinmora微信服务号" onRequestClose={onClose}>
      <View style={styles.card}>
        <Text role="heading" aria-level={2} style={styles.title}>
          关注Kinmora微信服务号
        </Text>
        <ImageButton
          image={code}
          imageStyle={styles.code}
          label="服务号二维码，点按保存"
          // A short press does the same, because a long press isn't possible by keyboard.
          onPress={offerToSave}
          onLongPress={offerToSave}
        />
        <Text style={styles.text}>{'长按图片保存二维码至手机相册\n在微信中识别图中二维码关注即可'}</Text>
        <CloseButton onPress={onClose} />
      </View>
    </Layer>
  );
}

/**
 * The card is 290 wide and the code 200, which leaves 45 on either side when it is centred.
 */
const styles = StyleSheet.create({
  card: {
    width: 290,
    alignItems: 'center',
    gap: 15,
    paddingVertical: 30,
    borderRadius: 10,
    backgroundColor: themeConstants.WHITE_COLOR,
  },
  title: { fontSize: 18, lineHeight: 24, fontWeight: 'bold', color: themeConstants.TEXT_COLOR },
  code: { width: 200, height: 200 },
  text: { fontSize: 13, lineHeight: 20, textAlign: 'center', color: palette.inkSoft },
});
