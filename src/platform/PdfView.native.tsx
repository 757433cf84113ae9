import { useCallback, useContext, useEffect, useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { palette, themeConstants } from '../theme';
import { FailedView } from './FailedView';
import { downloadFile, isLocal, openWithOtherApp } from './files';

/** The phone has no view of its own for a PDF document: it opens in the member's reader. */
export function PdfView({ uri }: { uri: string }) {
  const [state, setState] = useState<'opening' | 'open' | 'failed'>('opening');
  const Failed = useContext(FailedView);
  const open = useCallback(async () => {
    setState('opening');
    try {
      const file = isLocal(uri) ? uri : (await downloadFile(uri, 'document.pdf')).uri;
      await openWithOtherApp(file, 'application/pdf');
      setState('open');
    } catch {
      setState('failed');
    }
  }, [uri]);
  useEffect(() => void open(), [open]);

  if (state === 'opening')
    return <ActivityIndicator style={styles.centre} color={themeConstants.MAIN_COLOR} aria-label="加载中" />;
  return (
    <View style={styles.centre}>
      {state === 'failed' ? (
        <Failed onRetry={open} />
      ) : (
        <>
          <Text style={styles.text}>文件已在阅读器里打开</Text>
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
