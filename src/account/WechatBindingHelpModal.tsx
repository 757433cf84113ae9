/*
 * Shows a failure message with a QR code through which the support can be reached. The caller
 * controls it entirely through `message`: a text opens the layer, an empty string closes it, and
 * `onClose` has to clear it. The only state kept here is whether the remote picture failed.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import support from '../image/enterprise_wechat_support.jpg';
import { palette, themeConstants } from '../theme';
import { Layer } from '../ui/layers/Layer';
import { Picture } from '../ui/Picture';
import { RoundButton } from '../ui/RoundButton';

interface WechatBindingHelpModalProps {
  /** What went wrong. If empty, the dialog is closed. */
  message: string;
  /** Address of the picture with the support's QR code. */
  qrUrl?: string;
  /**
   * Called by the button and when the layer itself asks to be closed.
   */
  onClose: () => void;
}

const INSTRUCTION =
  '请截图保存下方二维码，在个人微信中打开“扫一扫”，从相册选择截图，添加企业微信客服，由客服协助关联Kinmora账号。';

/** Shows how to reach the support when WeChat couldn't be linked. */
export function WechatBindingHelpModal({ message, qrUrl, onClose }: WechatBindingHelpModalProps) {
  // Set when the picture at `qrUrl` can't be loaded. The bundled picture then takes its place, as
  // it does when no address is given, so there is a code to scan in either case.
  const [broken, setBroken] = useState(false);
  // A message that already mentions a screenshot (截图) brings its own instructions, so
  // `INSTRUCTION` is left out rather than repeated.
  return (
    <Layer visible={!!message} kind="alert" label="微信关联帮助" onRequestClose={onClose}>
      <View style={styles.card}>
        <Text style={styles.title}>微信关联帮助</Text>
        <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
          <Text style={styles.text}>{message}</Text>
          {message.includes('截图') ? null : <Text style={styles.text}>{INSTRUCTION}</Text>}
          <Picture
            source={qrUrl && !broken ? { uri: qrUrl } : support}
            resizeMode="contain"
            label="企业微信客服二维码"
            style={styles.code}
            onError={() => setBroken(true)}
          />
        </ScrollView>
        <RoundButton
          title="我知道了"
          buttonStyle={styles.button}
          titleStyle={styles.buttonTitle}
          onPress={onClose}
        />
      </View>
    </Layer>
  );
}

/**
 * Card and scroll area may both shrink, so on a low screen the text and code scroll while title
 * and button stay visible.
 */
const styles = StyleSheet.create({
  card: {
    width: 300,
    flexShrink: 1,
    paddingTop: 20,
    paddingBottom: 15,
    borderRadius: 10,
    backgroundColor: themeConstants.WHITE_COLOR,
  },
  title: {
    marginBottom: 10,
    fontSize: 16,
    lineHeight: 24,
    fontWeight: 'bold',
    color: themeConstants.TEXT_COLOR,
    textAlign: 'center',
  },
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { paddingHorizontal: 15, gap: 8 },
  text: { fontSize: 14, lineHeight: 21, color: palette.inkSoft },
  code: { width: '100%', aspectRatio: 1 },
  button: {
    height: 44,
    marginTop: 15,
    marginHorizontal: 15,
    borderRadius: 5,
    backgroundColor: themeConstants.MAIN_COLOR,
  },
  buttonTitle: { fontWeight: 'bold' },
});
