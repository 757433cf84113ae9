/*
 * Shows the request log over the whole screen, with the statistics above the entries. The caller
 * supplies the statistics and the handlers for copying and closing, while the entries are read
 * from the log here during rendering.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { statusBarHeight } from '../platform/device';
import { getDetailV2LogsJson } from '../shell/detailV2Log';
import { palette, themeConstants } from '../theme';
import { Layer } from '../ui/layers/Layer';
import { TextButton } from '../ui/TextButton';

interface DetailV2LogPageProps {
  /**
   * Also decides whether the log is read: while false, the text is empty and no JSON is built for
   * it.
   */
  visible: boolean;
  /** Statistics about the requests, shown above the log. */
  lines: string[];
  /**
   * The caller decides what is copied, so it need not be the text shown here.
   */
  onCopy: () => void;
  /**
   * Called by the close button and by the layer's own close request; the page stays until the
   * caller turns visible off.
   */
  onClose: () => void;
}

/** The whole log of the fast detail pages' requests. */
export function DetailV2LogPage({ visible, lines, onCopy, onClose }: DetailV2LogPageProps) {
  // Nothing subscribes to the log: a request logged while the page is open shows up with the next
  // render. The entries are selectable, so that a part can be copied by hand.
  return (
    <Layer visible={visible} kind="page" label="CDN 日志" onRequestClose={onClose}>
      <View style={styles.page}>
        <View style={styles.bar}>
          <TextButton title="关闭" titleStyle={styles.link} buttonStyle={styles.button} onPress={onClose} />
          <Text role="heading" aria-level={2} style={styles.title}>
            CDN 日志
          </Text>
          <TextButton title="复制" titleStyle={styles.link} buttonStyle={styles.button} onPress={onCopy} />
        </View>
        <ScrollView contentContainerStyle={styles.content}>
          <Text style={styles.heading}>统计</Text>
          <Text style={styles.code}>{lines.join('\n')}</Text>
          <Text style={styles.heading}>明细</Text>
          <Text selectable style={styles.code}>
            {visible ? getDetailV2LogsJson(true) : ''}
          </Text>
        </ScrollView>
      </View>
    </Layer>
  );
}

const { MAIN_COLOR, TEXT_COLOR, WHITE_COLOR } = themeConstants;

/**
 * The top padding keeps the bar's buttons clear of the status bar.
 */
const styles = StyleSheet.create({
  page: { flex: 1, paddingTop: statusBarHeight, backgroundColor: WHITE_COLOR },
  bar: { height: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  button: { height: 44, paddingHorizontal: 15, justifyContent: 'center' },
  link: { fontSize: 14, lineHeight: 20, color: MAIN_COLOR },
  title: { fontSize: 18, lineHeight: 24, fontWeight: 'bold', color: TEXT_COLOR },
  content: { padding: 15, paddingBottom: 40 },
  heading: { marginVertical: 8, fontSize: 15, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  code: { fontFamily: 'monospace', fontSize: 11, lineHeight: 18, color: palette.inkSoft },
});
