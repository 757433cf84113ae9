import { useEffect, useRef, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { alert } from '../../platform/dialogs';
import { ImagePickerManager } from '../../platform/ImagePickerManager';
import { imagePickerConfig } from '../../shell/commonUtils';
import { DropDownHolder } from '../../shell/DropDownHolder';
import { type ScreenProps, useHeader } from '../../shell/navigation';
import { onDemand } from '../../shell/onDemand';
import { useSend } from '../../shell/store';
import { fetchDraft, postArticle } from '../../store/actions/articleActions';
import { bodyOf } from '../../store/request';
import { themeConstants } from '../../theme';
import { FloatingBackButton } from '../../ui/bars/FloatingBackButton';
import { TextInputField } from '../../ui/forms/TextInputField';
import { Uploader } from '../../ui/forms/Uploader';
import { UploadProgress } from '../../ui/forms/UploadProgress';
import { useBusy } from '../../ui/forms/useBusy';
import { TextButton } from '../../ui/TextButton';
import type { EditorHandle } from './editorProps';
import { unsavedArticle } from './unsavedArticle';

const Editor = onDemand(() => import('./Editor'));

/** Writes an article, which the service keeps as a draft until it is published. */
export default function RichCompose({ navigation }: ScreenProps<'RichCompose'>) {
  const send = useSend();
  const editor = useRef<EditorHandle>(null);
  const [title, setTitle] = useState('');
  const [draftTitle, setDraftTitle] = useState('');
  const [body, setBody] = useState('');
  /** The article as the service has it, and as others can read it. */
  const [stored, setStored] = useState('');
  const [published, setPublished] = useState('');
  const [busy, run] = useBusy();
  const unsaved = body !== '' && body !== stored;
  /** Of a picture on its way. */
  const [progress, setProgress] = useState<number>();

  const now = useRef({ title, body });
  now.current = { title, body };
  /** The next change is no work of the member's. */
  const draftComes = useRef(false);

  useEffect(() => {
    if (!unsaved) return;
    const timer = setTimeout(() => unsavedArticle.keep({ title, body }), 500);
    return () => clearTimeout(timer);
  }, [unsaved, title, body]);

  async function loadDraft() {
    const kept = await unsavedArticle.read();
    const answer = kept ? { title: kept.title, draft: kept.body } : bodyOf(await send(fetchDraft()));
    // Whoever has begun to write meanwhile keeps that.
    if (!answer || now.current.title || now.current.body) return;
    setTitle(answer.title ?? '');
    setDraftTitle(answer.title ?? '');
    if (!answer.draft) return;
    draftComes.current = !kept;
    editor.current?.setContent(answer.draft);
  }
  async function change(html: string) {
    if (draftComes.current) setStored(html);
    draftComes.current = false;
    setBody(html);
  }

  /** Whether the service has taken the article. */
  async function post(is_draft: boolean): Promise<boolean> {
    const { error } = await send(postArticle({ title, body, is_draft }));
    if (error) return false;
    setStored(body);
    if (now.current.body === body) unsavedArticle.forget();
    if (!is_draft) setPublished(body);
    return true;
  }

  function submit() {
    Keyboard.dismiss();
    if (!title) return DropDownHolder.showError('提示', '标题为空');
    if (!body || body === published) return DropDownHolder.showError('提示', '正文为空或没有改动');
    alert(
      null,
      '是保存草稿还是直接发布？',
      [
        { text: '草稿', onPress: () => void run(() => post(true)) },
        { text: '发布', onPress: () => void run(() => post(false)) },
      ],
      { cancelable: true },
    );
  }

  function leave() {
    if (!unsaved) return navigation.goBack();
    const saveAndLeave = async () => {
      if (await post(true)) navigation.goBack();
    };
    const leaveUnsaved = () => {
      unsavedArticle.forget();
      navigation.goBack();
    };
    alert(
      null,
      '是否要保存？',
      [
        { text: '保存', onPress: () => void run(saveAndLeave) },
        { text: '不保存', style: 'destructive', onPress: leaveUnsaved },
      ],
      { cancelable: true },
    );
  }
  useHeader({ onBack: unsaved ? leave : undefined });

  const addPicture = () =>
    ImagePickerManager.showImagePicker(
      { ...imagePickerConfig, allowsEditing: true },
      async ({ uri, data }) => {
        if (!uri || !data) return;
        const { urls, error } = await Uploader.uploadImages([uri], setProgress);
        setProgress(undefined);
        if (urls) editor.current?.insertPictures(urls);
        else DropDownHolder.showError('', error);
      },
    );

  return (
    <View style={styles.page}>
      <View style={styles.bar}>
        <FloatingBackButton black onPress={leave} />
        <TextButton
          title="保存"
          disabled={busy}
          buttonStyle={styles.save}
          titleStyle={[styles.saveTitle, unsaved && styles.active]}
          onPress={submit}
        />
      </View>
      <View style={[styles.title, progress !== undefined && styles.uploading]}>
        <TextInputField
          key={draftTitle}
          required
          title="标题"
          placeholderText="请填入标题"
          value={draftTitle}
          containerStyle={styles.field}
          onChangeText={setTitle}
        />
        <UploadProgress progress={progress} />
      </View>
      <View style={styles.editor}>
        <Editor
          ref={editor}
          placeholder="此处写正文 :)"
          onReady={loadDraft}
          onChange={change}
          onPicture={async () => void (busy || addPicture())}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.WHITE_COLOR },
  bar: { height: 44 },
  save: { position: 'absolute', top: -4, right: 15, height: 45, justifyContent: 'center' },
  saveTitle: { fontSize: themeConstants.SUBTITLE_FONT, color: themeConstants.DISABLE_COLOR },
  active: { color: themeConstants.MAIN_COLOR },
  title: { paddingHorizontal: 15, paddingBottom: 10 },
  uploading: { paddingBottom: 35 },
  field: { marginTop: 5 },
  editor: { flex: 1 },
});
