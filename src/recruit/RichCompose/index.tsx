/*
 * Lets a member write an article and save it as a draft or publish it. `useArticle` holds the
 * texts and posts them, and this page adds the questions, the picture upload and the way out. The
 * editor calls `open` when it is ready and `change` after changes, and uploaded pictures reach it
 * through the ref. Leaving asks first while text is unsaved or a picture is on its way.
 */
import { useRef, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { alert } from '../../platform/dialogs';
import { ImagePickerManager } from '../../platform/ImagePickerManager';
import { imagePickerConfig } from '../../shell/commonUtils';
import { DropDownHolder } from '../../shell/DropDownHolder';
import { type ScreenProps, useHeader } from '../../shell/navigation';
import { onDemand } from '../../shell/onDemand';
import { themeConstants } from '../../theme';
import { FloatingBackButton } from '../../ui/bars/FloatingBackButton';
import { TextInputField } from '../../ui/forms/TextInputField';
import { Uploader } from '../../ui/forms/Uploader';
import { UploadProgress } from '../../ui/forms/UploadProgress';
import { useBusy } from '../../ui/forms/useBusy';
import { TextButton } from '../../ui/TextButton';
import type { EditorHandle } from './editorProps';
import { useArticle } from './useArticle';

const Editor = onDemand(() => import('./Editor'));

/** The editor for an article. The service keeps it as a draft until it is published. */
export default function RichCompose({ navigation }: ScreenProps<'RichCompose'>) {
  const editor = useRef<EditorHandle>(null);
  const { title, body, unsaved, firstTitle, setTitle, open, change, post, isTaken, giveUp } =
    useArticle(editor);
  // The text last published from this page, empty before that. Submitting the same text again is
  // refused.
  const [published, setPublished] = useState('');
  const [busy, run] = useBusy();
  /** Progress of a picture's upload. Undefined when none is being uploaded. */
  const [progress, setProgress] = useState<number>();
  // Compares with undefined because an upload starts at 0, which is falsy.
  const uploading = progress !== undefined;

  /** The running save. Leaving the page waits for it. */
  const saving = useRef<Promise<void>>(undefined);
  const save = (isDraft: boolean) => {
    // `body` is the text from when the member pressed save, so whatever is typed during the
    // request still counts as a change. A draft or a failed post leaves `published` as it was.
    saving.current = run(async () => {
      if ((await post(isDraft)) && !isDraft) setPublished(body);
    });
  };

  function submit() {
    Keyboard.dismiss();
    // Both checks apply to drafts as well. Saving on the way out calls `post` directly and doesn't
    // pass them.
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
    // A member with an upload running and unsaved text gets two questions, first about the picture
    // and then about the text.
    if (!uploading) return leaveText();
    alert(null, '图片还在上传，现在离开就不会留在文章里', [
      { text: '离开', style: 'cancel', onPress: leaveText },
      { text: '等它传完' },
    ]);
  }
  function leaveText() {
    if (!unsaved) return navigation.goBack();
    const saveAndLeave = async () => {
      // A save may still be running when the member decides to leave. `isTaken` is asked only
      // after it has ended, and if it says yes, the page closes without a second post. If the post
      // fails, the page stays open with the text.
      await saving.current;
      await run(async () => {
        if (isTaken() || (await post(true))) navigation.goBack();
      });
    };
    const leaveUnsaved = () => {
      giveUp();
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
  // `leave` is handed over only while there is something to lose.
  useHeader({ onBack: unsaved || uploading ? leave : undefined });

  const addPicture = () =>
    ImagePickerManager.showImagePicker(
      { ...imagePickerConfig, allowsEditing: true },
      async ({ uri, data }) => {
        if (!uri || !data) return;
        // Marks the upload as running before the first report of progress, which disables the save
        // button and makes leaving ask.
        setProgress(0);
        const { urls, error } = await Uploader.uploadImages([uri], setProgress);
        // Cleared for addresses and errors alike, since the save button stays disabled until then.
        setProgress(undefined);
        // After the member has left the page the ref is empty, and the picture isn't inserted
        // anywhere.
        if (urls) editor.current?.insertPictures(urls);
        else DropDownHolder.showError('', error);
      },
    );

  // A change of `firstTitle` also changes the key of the title field, which mounts it afresh with
  // that title. The editor's request for a picture is ignored while a save is running.
  return (
    <View style={styles.page}>
      <View style={styles.bar}>
        <FloatingBackButton black onPress={leave} />
        <TextButton
          title="保存"
          // Without this, the article would be saved without the picture that is being uploaded.
          disabled={busy || uploading}
          buttonStyle={styles.save}
          titleStyle={[styles.saveTitle, unsaved && styles.active]}
          onPress={submit}
        />
      </View>
      <View style={[styles.title, uploading && styles.uploading]}>
        <TextInputField
          key={firstTitle}
          required
          title="标题"
          placeholderText="请填入标题"
          value={firstTitle}
          containerStyle={styles.field}
          onChangeText={setTitle}
        />
        <UploadProgress progress={progress} />
      </View>
      <View style={styles.editor}>
        <Editor
          ref={editor}
          placeholder="此处写正文 :)"
          onReady={open}
          onChange={change}
          onPicture={async () => void (busy || addPicture())}
        />
      </View>
    </View>
  );
}

/**
 * During an upload the padding below the title grows from 10 to 35, which leaves 25 more for the
 * progress. `uploading` comes after `title` in the style list, so its value wins.
 */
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
