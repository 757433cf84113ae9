/*
 * Fetches a remote PDF to a local file, hands it to another app and shows how that went. `open`
 * does all of this and sets the state that chooses between spinner, retry view and message. It
 * runs on mounting, after a change of `uri`, and from both buttons.
 */
import { useCallback, useContext, useEffect, useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { palette, themeConstants } from '../theme';
import { FailedView } from './FailedView';
import { downloadFile } from './files';
import { openWithOtherApp } from './openWithOtherApp';

/** Opens a PDF in another app, because React Native has no view for it. */
export function PdfView({ uri }: { uri: string }) {
  const [state, setState] = useState<'opening' | 'open' | 'failed' | 'noReader'>('opening');
  const Failed = useContext(FailedView);
  const open = useCallback(async () => {
    setState('opening');
    // A local address skips the download and is opened as it is.
    const isRemote = /^https?:/i.test(uri);
    const file = isRemote ? await downloadFile(uri, 'document.pdf').catch(() => undefined) : { uri };
    // Only a failed download leads here. A rejection while opening the file becomes `noReader`
    // below instead, with its own text and button.
    if (!file) return setState('failed');
    const opened = openWithOtherApp(file.uri, 'application/pdf');
    setState(
      await opened.then(
        () => 'open',
        () => 'noReader',
      ),
    );
  }, [uri]);
  // `void` drops the promise, because an effect may return only a cleanup function or nothing.
  useEffect(() => void open(), [open]);

  if (state === 'opening')
    return <ActivityIndicator style={styles.centre} color={themeConstants.MAIN_COLOR} aria-label="加载中" />;
  return (
    <View style={styles.centre}>
      {state === 'failed' ? (
        <Failed onRetry={open} />
      ) : (
        <>
          <Text style={styles.text}>
            {state === 'open' ? '文件已在阅读器里打开' : '手机上没有能打开 PDF 的应用，装好一个后再试'}
          </Text>
          <Pressable role="button" style={styles.again} onPress={open}>
            <Text style={styles.againText}>再次打开</Text>
          </Pressable>
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  text: { fontSize: 15, lineHeight: 22, color: palette.inkSoft },
  again: { minHeight: 44, paddingHorizontal: 20, justifyContent: 'center' },
  againText: { fontSize: 15, lineHeight: 22, color: palette.confirm },
});
