/*
 * Runs a chosen video through three steps in a row: a native compression, the upload of the
 * compressed copy, and the request that ties the uploaded address to the listing. A step needs the
 * result of the one before, so a failure ends the chain and leaves the page open. One state holds
 * the progress of both long steps, feeds the progress bar and locks the picker.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import noPicture from '../image/rect_hor.png';
import { KMNativeBridge } from '../platform/KMNativeBridge';
import { screenWidth } from '../shell/commonUtils';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import { uploadVideo } from '../store/actions/recruitActions';
import { palette, themeConstants } from '../theme';
import { FallbackImage } from '../ui/FallbackImage';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { type OnProgress, Uploader } from '../ui/forms/Uploader';
import { UploadProgress } from '../ui/forms/UploadProgress';
import { Touch } from '../ui/Touch';

/**
 * Turns the bridge's callback into a promise. An error resolves to undefined instead of rejecting,
 * so the caller has to check for a missing copy.
 */
const compressed = (url: string, megabytes: number, onProgress: OnProgress) =>
  new Promise<string | undefined>((resolve) =>
    KMNativeBridge.compressVideo(
      url,
      megabytes,
      (error, copy) => resolve(error ? undefined : copy),
      onProgress,
    ),
  );

/** Compresses the chosen video, uploads it and adds it to a listing. */
export default function VideoUpload({ navigation, route }: ScreenProps<'VideoUpload'>) {
  const { recruitId, videoDic } = route.params;
  const send = useSend();
  const [video, setVideo] = useState(videoDic);
  // Undefined until the first progress report and again once the run has ended. While it is set, a
  // tap on the picture can't change the video.
  const [step, setStep] = useState<{ progress: number; compressing?: boolean }>();

  async function upload() {
    const copy = await compressed(video.url ?? '', Number(video.fileSize), (progress) =>
      setStep({ progress, compressing: true }),
    );
    if (!copy) return DropDownHolder.showError('', '压缩出错');
    // This object has no `compressing`, so the first report of the upload also ends the
    // compression phase on the progress bar.
    const { url } = await Uploader.uploadVideo(copy, (progress) => setStep({ progress }));
    if (!url) return DropDownHolder.showError('', '视频上传出错');
    const { error } = await send(uploadVideo(recruitId, { video: url }));
    if (!error) navigation.goBack();
  }

  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <Touch
        label="更换视频"
        dim={0.9}
        disabled={!!step}
        onPress={() => KMNativeBridge.pushToVideoPickerController(1, setVideo)}
      >
        <FallbackImage source={{ uri: video.image }} alt={noPicture} style={styles.picture} />
      </Touch>
      <Text style={styles.text}>上传速度较慢，请耐心等待</Text>
      <Text style={styles.text}>视频文件超过10M推荐使用电脑上传</Text>
      <UploadProgress {...step} />
      <SubmitButton
        title="确认上传"
        style={styles.submit}
        onPress={() => upload().finally(() => setStep(undefined))}
      />
    </ScrollView>
  );
}

/**
 * The picture keeps the ratio 5 to 3: a screen 375 wide gives a height of 225.
 */
const styles = StyleSheet.create({
  page: { backgroundColor: themeConstants.WHITE_COLOR },
  content: { paddingBottom: 40 },
  picture: { width: screenWidth, height: 0.6 * screenWidth, marginBottom: 12 },
  text: { marginTop: 4, fontSize: 13, lineHeight: 18, color: palette.caption, textAlign: 'center' },
  submit: { marginTop: 40 },
});
