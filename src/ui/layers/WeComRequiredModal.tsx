/*
 * Shows a dialog with two steps that share the `saved` flag. First it offers the QR code and a
 * button that stores a picture of the dialog in the album. Once that has worked, the title, text,
 * picture and button all switch to the second step, which explains the scan and opens WeChat.
 */
import { useRef, useState } from 'react';
import { StyleSheet, type View } from 'react-native';
import qrCode from '../../image/enterprise_wechat_support.jpg';
import guide from '../../image/modal_scan_guide.png';
import { saveToAlbum } from '../../platform/files';
import { openURL } from '../../platform/links';
import { StillPicture } from '../../platform/StillPicture';
import { snapshot } from '../../platform/snapshot';
import { DropDownHolder } from '../../shell/DropDownHolder';
import { GATE_WIDTH, Gate, GateCard } from './GateCard';
import type { GateModalProps } from './VipRequiredModal';

/** Says that the member must first add the service's WeChat account, and offers to save its QR code. */
export function WeComRequiredModal(props: Omit<GateModalProps, 'onConfirm'>) {
  const { visible, onClose } = props;
  const [saved, setSaved] = useState(false);
  const view = useRef<View>(null);

  const save = async () => {
    try {
      // The ref is handed to `Gate`, so the picture is taken from what it renders. `saved` changes
      // after both steps have succeeded; a failure leaves the first step in place for another try.
      await saveToAlbum(await snapshot(view));
      setSaved(true);
    } catch (error) {
      console.log('Oops, snapshot failed', error);
      DropDownHolder.showError('', '二维码没有保存成功，请重试或直接截屏');
    }
  };
  const openWechat = () =>
    openURL('weixin://').catch(() => DropDownHolder.showInfo('', '没有找到微信，请在手机上打开'));

  // The caller's title and description apply until the code is saved, then the fixed texts replace
  // them.
  const title = saved ? '您已将二维码保存到相册' : props.title || '您当前还未加我们企业微信';
  const description = saved
    ? '进入微信点击右上角扫一扫，扫描相册中的二维码图片'
    : props.description || '请用个人微信扫码添加后再尝试使用本功能';
  const button = saved
    ? { title: '点击转入微信', onPress: openWechat }
    : { title: '点击保存二维码', onPress: save };
  return (
    <Gate visible={visible} label={title} onRequestClose={onClose} ref={view}>
      <GateCard title={title} description={description} buttons={[button]} onClose={onClose}>
        <StillPicture
          source={saved ? guide : qrCode}
          label={saved ? '' : '企业微信二维码'}
          style={styles.picture}
        />
      </GateCard>
    </Gate>
  );
}

const styles = StyleSheet.create({
  picture: { width: GATE_WIDTH, height: GATE_WIDTH, marginTop: 20, borderRadius: 5 },
});
