/*
 * Shows two pictures with the steps for sending a PDF from WeChat, and offers two ways on. The
 * header button warns about the format and then opens WeChat; the button at the bottom picks a
 * file on this device and passes it to `offerPlan`. Either way the page closes only after its step
 * has succeeded.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import step1 from '../image/bp_step1.png';
import step2 from '../image/bp_step2.png';
import { alert } from '../platform/dialogs';
import { chooseDocuments } from '../platform/files';
import { openURL } from '../platform/links';
import { offerPlan } from '../platform/offerPlan';
import { screenWidth } from '../shell/commonUtils/metrics';
import { DropDownHolder } from '../shell/DropDownHolder';
import { type ScreenProps, useHeader } from '../shell/navigation';
import { commonStyles } from '../ui/commonStyles';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { Picture } from '../ui/Picture';

/** Explains how to send a PDF from WeChat to the app, or picks one from this device. */
export default function UploadExample({ navigation }: ScreenProps<'UploadExample'>) {
  const openWechat = () =>
    alert('提示', '目前我们只支持pdf格式，请不要选择其他格式的文件', [
      {
        text: '知道了',
        // If WeChat can't be opened the page stays, so the member can still use the button for
        // local files.
        onPress: () =>
          openURL('weixin://').then(
            () => navigation.goBack(),
            () => DropDownHolder.showInfo('', '没有找到微信，可以选择本机的文件'),
          ),
      },
    ]);
  useHeader({ headerTitle: '手机上传', button: { title: '打开微信', onPress: openWechat } });

  const choose = async () => {
    // No file in the result leaves `file` undefined, and the page stays open.
    const [file] = await chooseDocuments('application/pdf', false);
    if (!file) return;
    offerPlan(file);
    navigation.goBack();
  };
  return (
    <>
      <ScrollView tabIndex={0} aria-label="上传步骤" role="group" style={commonStyles.scrollView}>
        <Picture source={step1} style={styles.step} />
        <Picture source={step2} style={styles.step} />
      </ScrollView>
      <View style={styles.bottom}>
        <SubmitButton title="选择本机的 PDF 文件" onPress={choose} />
      </View>
    </>
  );
}

/**
 * Keeps the pictures' proportions at full width: 375 wide gives 520 high, and 390 gives about 541.
 */
const styles = StyleSheet.create({
  step: { width: screenWidth, height: (screenWidth * 520) / 375 },
  bottom: { paddingVertical: 15 },
});
