import { useCallback, useEffect, useRef, useState } from 'react';
import { ActivityIndicator, StatusBar, StyleSheet, Text, View } from 'react-native';
import whiteArrow from '../../image/navigation_back.png';
import darkArrow from '../../image/navigation_back_black.png';
import { AttachmentFileModule } from '../../platform/AttachmentFileModule';
import { statusBarHeight } from '../../platform/device';
import { PdfView } from '../../platform/PdfView';
import { sanitizeSaveName } from '../../shell/attachments/attachmentRules';
import type { DownloadedFile } from '../../shell/attachments/attachmentService';
import { palette, themeConstants } from '../../theme';
import { useBusy } from '../forms/useBusy';
import { Layer } from '../layers/Layer';
import { Picture } from '../Picture';
import { Touch } from '../Touch';
import { Pictures } from './PictureViewer';

interface AttachmentPreviewProps {
  visible: boolean;
  title?: string;
  /** Loads the file. If the function changes, the new file is loaded. */
  load: () => Promise<DownloadedFile>;
  onClose: () => void;
}

/** Shows a file over the whole screen, with a button to save it. */
export function AttachmentPreview({ visible, ...props }: AttachmentPreviewProps) {
  return (
    <Layer visible={visible} kind="page" label={props.title ?? '附件预览'} onRequestClose={props.onClose}>
      <Preview {...props} />
    </Layer>
  );
}

function Preview({ title, load, onClose }: Omit<AttachmentPreviewProps, 'visible'>) {
  const [file, setFile] = useState<DownloadedFile>();
  const [failed, setFailed] = useState(false);
  const [hint, setHint] = useState('');
  const [, run] = useBusy();
  const turn = useRef(0);

  const start = useCallback(async () => {
    const mine = ++turn.current;
    setFailed(false);
    setFile(undefined);
    setHint('');
    try {
      const loaded = await load();
      if (mine === turn.current) setFile(loaded);
    } catch (error) {
      if (mine !== turn.current) return;
      setFailed(true);
      setHint((error as Error).message || '加载失败');
    }
  }, [load]);
  useEffect(() => {
    start();
    return () => void turn.current++;
  }, [start]);

  const isPicture = !!file?.mime.startsWith('image/');
  const save = (work: (file: DownloadedFile) => Promise<string>) =>
    run(async () => {
      setHint('');
      if (file) setHint(await work(file).catch((error: Error) => error.message || '保存失败，请重试'));
    });

  return (
    <View style={[styles.page, isPicture && styles.dark]}>
      <StatusBar barStyle={isPicture ? 'light-content' : 'dark-content'} />
      <View style={styles.bar}>
        <Touch label="关闭预览" testID="attachment-preview-close" style={styles.back} onPress={onClose}>
          <Picture source={isPicture ? whiteArrow : darkArrow} style={styles.arrow} />
        </Touch>
        <Text role="heading" numberOfLines={1} style={[styles.title, isPicture && styles.light]}>
          {title ?? file?.name ?? '附件预览'}
        </Text>
        <Action title="另存" testID="attachment-save-as" ready={!!file} onPress={() => save(saveAs)} />
        {isPicture ? (
          <Action title="存相册" testID="attachment-save-gallery" ready onPress={() => save(saveToGallery)} />
        ) : null}
      </View>
      {hint ? <Text style={styles.hint}>{hint}</Text> : null}
      <View style={styles.body}>
        {failed ? (
          <Touch style={styles.centre} onPress={start}>
            <Text style={styles.note}>加载失败，重试</Text>
          </Touch>
        ) : file ? (
          <Content file={file} onClose={onClose} />
        ) : (
          <View style={styles.centre}>
            <ActivityIndicator color={themeConstants.MAIN_COLOR} aria-label="加载中" />
          </View>
        )}
      </View>
    </View>
  );
}

function Content({ file, onClose }: { file: DownloadedFile; onClose: () => void }) {
  if (file.mime.startsWith('image/'))
    return <Pictures images={[file.uri]} swipeToClose={false} onClose={onClose} />;
  if (file.mime === 'application/pdf') return <PdfView uri={file.uri} />;
  return (
    <View style={styles.centre}>
      <Text style={styles.note}>此格式可下载另存，暂不支持正文预览</Text>
    </View>
  );
}

async function saveAs({ uri, name }: DownloadedFile): Promise<string> {
  const { cancelled, saved, name: given } = await AttachmentFileModule.saveAs(uri, sanitizeSaveName(name));
  if (cancelled) return '';
  return saved ? `已保存：${given ?? name}` : '保存失败，请重试';
}

async function saveToGallery({ uri, name, mime }: DownloadedFile): Promise<string> {
  // The phone's gallery only shows files with the extension of a picture.
  const picture = /\.(jpe?g|png|gif|bmp|webp|hei[cf])$/i.test(name) ? name : `${name}.jpg`;
  const saved = await AttachmentFileModule.saveToGallery(uri, sanitizeSaveName(picture), mime);
  return `已保存到相册：${saved.name}`;
}

interface ActionProps {
  title: string;
  testID: string;
  ready: boolean;
  onPress: () => void;
}

const Action = ({ title, testID, ready, onPress }: ActionProps) => (
  <Touch testID={testID} disabled={!ready} style={styles.action} onPress={onPress}>
    <Text style={[styles.actionText, !ready && styles.resting]}>{title}</Text>
  </Touch>
);

const { DISABLE_COLOR, MAIN_COLOR, SUNTEXT_FONT, TEXT_COLOR, TITLE_FONT, WHITE_COLOR } = themeConstants;
const styles = StyleSheet.create({
  page: { flex: 1, paddingTop: statusBarHeight, backgroundColor: WHITE_COLOR },
  dark: { backgroundColor: '#000' },
  bar: {
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    paddingRight: 8,
  },
  back: { width: 52, height: 44, paddingLeft: 15, justifyContent: 'center' },
  arrow: { width: 22, height: 22 },
  title: { flex: 1, fontSize: TITLE_FONT, lineHeight: 24, fontWeight: 'bold', color: TEXT_COLOR },
  light: { color: WHITE_COLOR },
  action: { height: 44, paddingHorizontal: 7, justifyContent: 'center' },
  actionText: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: MAIN_COLOR },
  resting: { color: DISABLE_COLOR },
  hint: {
    paddingHorizontal: 15,
    paddingVertical: 8,
    fontSize: SUNTEXT_FONT,
    lineHeight: 20,
    color: palette.inkSoft,
    backgroundColor: themeConstants.BLUE_BACK_COLOR,
  },
  body: { flex: 1 },
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  note: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: palette.inkSoft },
});
