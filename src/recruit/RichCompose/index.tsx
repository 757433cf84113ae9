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
import { type Article, newestOf, unsavedArticle } from './unsavedArticle';

/** There is one draft, so the article that isn't chosen will be overwritten. */
const wantsInstead = ({ title }: Article) =>
  new Promise<boolean>((resolve) =>
    alert(null, `另有一份没写完的文章${title && `《${title}》`}。只能留一份，要换成它吗？`, [
      { text: '留现在这份', onPress: () => resolve(false) },
      { text: '换成它', onPress: () => resolve(true) },
    ]),
  );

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
  const unsaved = body !== stored;
  /** Of a picture on its way. */
  const [progress, setProgress] = useState<number>();

  const now = useRef({ title, body });
  now.current = { title, body };
  /** The service's draft that the text has grown from. */
  const base = useRef('');
  /** What the service has taken last, as a draft or published. */
  const taken = useRef<string>(undefined);
  /** False until the service has told its draft: a save would overwrite it unseen. */
  const draftKnown = useRef(false);
  /** The next change shows how the editor writes that draft. */
  const draftComes = useRef(false);
  /** What was kept on this device has been dealt with. */
  const [opened, setOpened] = useState(false);

  useEffect(() => {
    if (!opened) return;
    if (!unsaved) return void unsavedArticle.forget();
    const timer = setTimeout(() => unsavedArticle.keep({ title, body, base: base.current }), 500);
    return () => clearTimeout(timer);
  }, [opened, unsaved, title, body]);

  /** Brings the newest draft into the editor. Returns whether it is now safe to save what stood there. */
  async function loadDraft(): Promise<boolean> {
    const [kept, answer] = await Promise.all([
      opened ? undefined : unsavedArticle.read(),
      send(fetchDraft()).then(bodyOf),
    ]);
    const saved = answer && { title: answer.title ?? '', body: answer.draft ?? '' };
    const hasText = now.current.title || now.current.body;
    const typed = hasText ? { ...now.current, base: base.current } : undefined;
    const { newest, other } = newestOf({ typed, kept, saved });
    draftKnown.current = !!saved;
    base.current = saved?.body ?? kept?.base ?? base.current;
    setStored(base.current);

    const show = (article: Article) => {
      setTitle(article.title);
      setDraftTitle(article.title);
      if (!article.body && !now.current.body) return;
      draftComes.current = article === saved;
      editor.current?.setContent(article.body);
    };
    if (newest && newest !== typed) show(newest);
    const exchanged = !!other && (await wantsInstead(other));
    if (exchanged) show(other);
    setOpened(true);
    return draftKnown.current && newest === typed && !exchanged;
  }
  async function change(html: string) {
    if (draftComes.current) setStored(html);
    draftComes.current = false;
    setBody(html);
  }

  /** Whether the service has taken the article. */
  async function post(is_draft: boolean): Promise<boolean> {
    if (!draftKnown.current && !(await loadDraft())) return false;
    const { title, body } = now.current;
    const { error } = await send(postArticle({ title, body, is_draft }));
    if (error) return false;
    base.current = is_draft ? body : '';
    // The service may write the text in a way of its own.
    if (is_draft)
      send(fetchDraft()).then((result) => {
        base.current = bodyOf(result)?.draft ?? body;
      });
    taken.current = body;
    setStored(body);
    if (now.current.body === body) unsavedArticle.forget();
    if (!is_draft) setPublished(body);
    return true;
  }

  /** The way out waits for a save that is under way. */
  const saving = useRef<Promise<void>>(undefined);
  const save = (is_draft: boolean) => {
    saving.current = run(() => post(is_draft));
  };

  function submit() {
    Keyboard.dismiss();
    if (!title) return DropDownHolder.showError('提示', '标题为空');
    if (!body || body === published) return DropDownHolder.showError('提示', '正文为空或没有改动');
    alert(
      null,
      '是保存草稿还是直接发布？',
      [
        { text: '草稿', onPress: () => save(true) },
        { text: '发布', onPress: () => save(false) },
      ],
      { cancelable: true },
    );
  }

  function leave() {
    if (!unsaved) return navigation.goBack();
    const saveAndLeave = async () => {
      await saving.current;
      await run(async () => {
        if (taken.current === now.current.body || (await post(true))) navigation.goBack();
      });
    };
    const leaveUnsaved = () => {
      setOpened(false);
      unsavedArticle.forget();
      navigation.goBack();
    };
    alert(
      null,
      '是否要保存？',
      [
        { text: '保存', onPress: () => void saveAndLeave() },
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
          onReady={async () => void (await loadDraft())}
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
