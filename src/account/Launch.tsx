/*
 * Shows the logo at start while several things begin side by side: a timer, the check for a
 * restart or a start link, the search for an ad, and the restoring of the member. The page is left
 * through the timer, the skip button, a link or a press on the ad.
 */
import { useRef, useState } from 'react';
import { Dimensions, StyleSheet, View } from 'react-native';
import logo from '../image/kinmora_launch_logo.png';
import { KMNativeBridge } from '../platform/KMNativeBridge';
import { restarted } from '../platform/restart';
import { statusBarHeight } from '../shell/commonUtils/metrics';
import { NotificationHandler } from '../shell/NotificationHandler';
import type { ScreenProps } from '../shell/navigation';
import { startLink } from '../shell/siteLink';
import { useSend } from '../shell/store';
import { useOnce } from '../shell/useOnce';
import { fetchLaunchAds } from '../store/actions/loginActions';
import type { LaunchAd } from '../store/records/signIn';
import { bodyOf } from '../store/request';
import { Button, ButtonType } from '../ui/Button';
import { Picture } from '../ui/Picture';
import { Touch } from '../ui/Touch';
import { goOn, goOnTo, restoreMember } from './start';

/**
 * In milliseconds, counted from the start and not from the ad's appearance: an ad requested after
 * 1500 has at most 4500 left, less the time for the channel, the request and the picture.
 */
const SHOWN_FOR = 6000;
const AD_AFTER = 1500;

/**
 * The first page at every start. It shows the logo or an ad while the member's session and the first tab are
 * loaded.
 */
export default function Launch({ navigation }: ScreenProps) {
  const send = useSend();
  const [ad, setAd] = useState<LaunchAd>();
  const [shown, setShown] = useState(false);
  const end = useRef<ReturnType<typeof setTimeout>>(undefined);

  // Stops the timer first, so that a skip isn't followed by a second departure when the time is
  // up.
  function leave() {
    clearTimeout(end.current);
    goOn(navigation, send);
  }

  useOnce(() => {
    let adWait: ReturnType<typeof setTimeout>;
    end.current = setTimeout(leave, SHOWN_FOR);
    // Both answers are needed before acting, because a restart overrules the link. With neither,
    // nothing happens here and the timer decides.
    Promise.all([restarted, startLink()]).then(([again, link]) => {
      // The app has restarted itself and followed the link the first time.
      if (again) leave();
      else if (link) goOnTo(link, navigation, send);
    }, console.warn);
    // The request needs the channel, so the wait starts once that is known.
    KMNativeBridge.getCurrentChannel((channel) => {
      adWait = setTimeout(async () => {
        const answer = bodyOf(await send(fetchLaunchAds(channel, Dimensions.get('window'))));
        // Without a cover there is nothing to show, and the logo stays.
        if (answer?.data?.cover) setAd(answer.data);
      }, AD_AFTER);
    });
    restoreMember(send);
    return () => {
      clearTimeout(end.current);
      clearTimeout(adWait);
    };
  });

  // Takes the place of leave: the timer must not navigate again after the ad's target has opened.
  function follow({ redirect }: LaunchAd) {
    clearTimeout(end.current);
    const from = { currentRoute: 'Launch', needPopToTop: true, fromLaunch: true };
    NotificationHandler.handleNotification({ ...from, redirect, navigator: navigation });
  }

  // The picture has to be mounted to load, so the ad lies hidden over the logo until onLoad sets
  // shown. If it doesn't load, the logo stays in view until the timer ends.
  return (
    <View style={styles.page}>
      <Picture source={logo} style={styles.logo} label="Kinmora" />
      {ad ? (
        <View style={[StyleSheet.absoluteFill, !shown && styles.coming]}>
          <Touch label="广告" style={StyleSheet.absoluteFill} onPress={() => follow(ad)}>
            <Picture source={{ uri: ad.cover }} style={styles.ad} onLoad={() => setShown(true)} />
          </Touch>
          <Button type={ButtonType.ghost} title="跳过" buttonStyle={styles.skip} onPress={leave} />
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#f5fcff', alignItems: 'center', justifyContent: 'flex-end' },
  logo: { width: 120, height: 47, marginBottom: 45 },
  /** Hides the button until the picture has loaded. */
  coming: { visibility: 'hidden', opacity: 0 },
  ad: { width: '100%', height: '100%' },
  skip: { position: 'absolute', top: statusBarHeight + 15, right: 15 },
});
