/*
 * Reads a QR code from the camera or from a picture in the album, and sends it to check in at the
 * event. Both ways end in checkIn, which uses read as a lock, so one scan leads to one request.
 * Choosing a picture opens the lock again. After a successful check-in the page informs its opener
 * through callBack and closes.
 */
import { useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { CodeScanner, codeInPicture } from '../platform/CodeScanner';
import { pickPictures } from '../platform/media';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import { eventCheckIn } from '../store/actions/eventActions';
import { themeConstants } from '../theme';
import { Touch } from '../ui/Touch';

/** Checks the member in at an event by scanning the QR code that is shown there. */
export default function Scanner({ navigation, route }: ScreenProps<'Scanner'>) {
  const [{ eventId, bottomTitle, callBack }] = useState(route.params);
  const send = useSend();
  const [loading, setLoading] = useState(false);
  // Becomes true when the scanner reports a failure. The hint then asks for a picture instead of
  // showing bottomTitle.
  const [blind, setBlind] = useState(false);
  // This is a ref because it must change at once. With a state, a second report from the camera
  // before the next render would still see the old value.
  const read = useRef(false);

  async function checkIn(code: string) {
    // The camera reports the same code again and again, but it is sent only once.
    if (read.current) return;
    // Must be set before the request is awaited, or further reports would pass in the meantime. It
    // stays set after an error, so the camera doesn't send a refused code over and over.
    read.current = true;
    setLoading(true);
    const { error } = await send(eventCheckIn(eventId, code));
    setLoading(false);
    if (error) return;
    DropDownHolder.showSuccess('', '签到成功！希望可以收到您的评价哦~');
    callBack?.();
    navigation.goBack();
  }

  async function readPicture() {
    // A failure is shown and then becomes an empty list, so it ends at the same check as a
    // selection without a picture.
    const [picture] = await pickPictures({ from: 'album' }).catch((error: Error) => {
      DropDownHolder.showError('', error.message);
      return [];
    });
    if (!picture) return;
    // An earlier code may have closed the lock, and checkIn would then ignore the code from this
    // picture.
    read.current = false;
    // The call of checkIn isn't awaited, so the catch below only covers the reading of the
    // picture.
    try {
      const code = await codeInPicture(picture.uri);
      if (code) checkIn(code);
      else DropDownHolder.showError('', '图片里没有找到二维码');
    } catch {
      // Reading a code from a picture needs Google's services. Without them only the camera works.
      DropDownHolder.showError('', '这里读不了图片里的二维码，请用相机扫描');
    }
  }

  // Later children lie on top: the camera is at the bottom, then the frame with the hint, and the
  // shade with the spinner covers both during a request.
  return (
    <View style={styles.page}>
      <CodeScanner onCode={checkIn} onFailure={() => setBlind(true)} />
      <View style={styles.over}>
        <View style={styles.frame} />
        <Text style={styles.hint}>{blind ? '没有可以使用的相机，请选一张二维码的照片' : bottomTitle}</Text>
        <Touch style={styles.album} onPress={readPicture}>
          <Text style={styles.albumText}>从相册选二维码</Text>
        </Touch>
      </View>
      {loading ? (
        <View style={[styles.over, styles.still]}>
          <ActivityIndicator size="large" color={themeConstants.WHITE_COLOR} />
        </View>
      ) : null}
    </View>
  );
}

/**
 * Without "as const", position would have the type string, which a style doesn't accept.
 */
const cover = { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 } as const;
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#1f2126' },
  over: { ...cover, alignItems: 'center', justifyContent: 'center' },
  still: { backgroundColor: 'rgba(31, 33, 38, 0.4)' },
  frame: { width: 200, height: 200, borderWidth: 2, borderColor: themeConstants.MAIN_COLOR, borderRadius: 5 },
  hint: {
    minHeight: 22,
    marginTop: 20,
    paddingHorizontal: 40,
    fontSize: themeConstants.SUNTEXT_FONT,
    lineHeight: 22,
    textAlign: 'center',
    color: themeConstants.WHITE_COLOR,
  },
  album: {
    marginTop: 30,
    height: 44,
    paddingHorizontal: 20,
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.5)',
    borderRadius: 22,
    justifyContent: 'center',
  },
  albumText: { fontSize: themeConstants.SUNTEXT_FONT, lineHeight: 20, color: themeConstants.WHITE_COLOR },
});
