/*
 * Gets the data of a flyer, has the native side draw it as a picture, and then offers to share or
 * save it. The flyer comes from the route or, failing that, from a request whose answer is written
 * back into the route. The drawn picture and the failure are local state: with neither, the page
 * is loading. Sharing sends the flyer's link and texts, while saving uses the drawn picture.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import moments from '../image/invitation_moment_icon.png';
import save from '../image/invitation_save_icon.png';
import friend from '../image/invitation_wechat_icon.png';
import { saveToAlbum } from '../platform/files';
import { KMNativeBridge } from '../platform/KMNativeBridge';
import { FRIEND, MOMENTS, UMShareModule } from '../platform/UMShareModule';
import { screenWidth } from '../shell/commonUtils/metrics';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import { useOnce } from '../shell/useOnce';
import { fetchReferrals } from '../store/actions/missionActions';
import { bodyOf } from '../store/request';
import { palette } from '../theme';
import { commonStyles } from '../ui/commonStyles';
import { LoadingErrorView } from '../ui/LoadingErrorView';
import { Picture } from '../ui/Picture';
import { Touch } from '../ui/Touch';

/** The member's own invitation flyer, to share or to save. */
export default function InvitationShare({ navigation, route }: ScreenProps<'InvitationShare'>) {
  const { flyer } = route.params;
  const send = useSend();
  const [picture, setPicture] = useState<string>();
  const [failed, setFailed] = useState<unknown>();

  // Ends an attempt, and sets both states together so that they can't contradict each other. A
  // picture makes failed false; without one, failed becomes the given error, or true if that is
  // undefined. So show() alone is enough to replace the loading view by the error view.
  function show(drawn?: string, error: unknown = true) {
    setPicture(drawn);
    setFailed(!drawn && error);
  }
  async function draw() {
    // Clearing the failure brings back the loading view when the member tries again.
    setFailed(undefined);
    const result = flyer ? undefined : await send(fetchReferrals());
    const latest = flyer ?? bodyOf(result)?.data?.flyer;
    // Without a link there is nothing to draw. If the flyer came from the route there is no result
    // either, so the error is undefined and show falls back to true.
    if (!latest?.url) return show(undefined, result?.error);
    // The buttons below read the flyer from the route, so it has to be stored there before the
    // picture appears. It also spares a second request if only the drawing fails and is tried
    // again.
    navigation.setParams({ flyer: latest });
    await KMNativeBridge.drawShareImage(latest, (drawn) => show(drawn)).catch(() => show());
  }
  useOnce(() => void draw());

  if (!picture) return <LoadingErrorView loading={!failed} error={failed} onRetry={draw} />;
  const share = (target: typeof FRIEND | typeof MOMENTS) =>
    flyer && UMShareModule.share(flyer.text.bottom ?? '', null, flyer.url, flyer.title, target);
  // The second callback handles only a failure of saveToAlbum, not one of the success message.
  const keep = () =>
    saveToAlbum(picture).then(
      () => DropDownHolder.showSuccess('', '图片保存成功'),
      () => DropDownHolder.showError('', '图片保存失败'),
    );
  const ways = [
    { title: '分享给好友', icon: friend, onPress: () => share(FRIEND) },
    { title: '分享到朋友圈', icon: moments, onPress: () => share(MOMENTS) },
    { title: '保存到相册', icon: save, onPress: keep },
  ];
  return (
    <ScrollView style={commonStyles.scrollView} contentContainerStyle={styles.content}>
      <Picture source={{ uri: picture }} resizeMode="contain" label="邀请海报" style={styles.flyer} />
      {flyer ? (
        <View style={styles.ways}>
          {ways.map(({ title, icon, onPress }) => (
            <Touch key={title} dim={0.7} style={styles.way} onPress={onPress}>
              <Picture source={icon} />
              <Text maxFontSizeMultiplier={1.3} style={styles.title}>
                {title}
              </Text>
            </Touch>
          ))}
        </View>
      ) : null}
    </ScrollView>
  );
}

/**
 * The flyer takes about three quarters of the screen's width at a ratio of 2:3: a screen 399 wide
 * gives 300 by 450. A picture of another ratio is fitted inside, not cropped.
 */
const WIDTH = screenWidth / 1.33;

const styles = StyleSheet.create({
  content: { paddingTop: 15, paddingBottom: 30, alignItems: 'center' },
  flyer: {
    width: WIDTH,
    height: WIDTH * 1.5,
    borderRadius: 10,
    boxShadow: '0 4px 14px rgba(27, 42, 80, 0.2)',
  },
  ways: { width: '100%', marginTop: 25, flexDirection: 'row', justifyContent: 'space-evenly' },
  way: { alignItems: 'center', gap: 8 },
  title: { fontSize: 13, lineHeight: 18, color: palette.inkSoft },
});
