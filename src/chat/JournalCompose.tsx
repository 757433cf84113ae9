/*
 * Collects a text and up to nine pictures and posts them as a moment about another member. The
 * input stays in local state until `submit` checks the text and calls `post`, which uploads the
 * pictures first, because the moment is sent with the resulting URLs. Success closes the page; a
 * failure leaves it open with the input kept.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { ImagePickerManager } from '../platform/ImagePickerManager';
import { imageMultiplePickerConfig, stringIsEmpty } from '../shell/commonUtils';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import * as momentActions from '../store/actions/momentActions';
import { CheckboxField } from '../ui/forms/CheckboxField';
import { FormPage } from '../ui/forms/FormPage';
import { ImageUploadField } from '../ui/forms/ImageUploadField';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { TextAreaCell } from '../ui/forms/TextAreaCell';
import { Uploader } from '../ui/forms/Uploader';
import { useBusy } from '../ui/forms/useBusy';

const MOST_PICTURES = 9;

/** Writes a moment about a meeting with another member, with text and pictures. */
export default function JournalCompose({ navigation, route }: ScreenProps<'JournalCompose'>) {
  // Kept from the first render, so later changes of the route's parameters don't change the member
  // or the placeholder while the page is open.
  const [{ friendId, placeholderText }] = useState(route.params);
  const send = useSend();
  const [text, setText] = useState('');
  const [images, setImages] = useState<string[]>([]);
  /** Isn't sent, because the service has no field for it yet. */
  const [inPerson, setInPerson] = useState(false);
  // Turns off the page's scrolling while a picture is being dragged.
  const [dragging, setDragging] = useState(false);
  const [busy, run] = useBusy();

  function addPicture() {
    ImagePickerManager.showImagePicker({ ...imageMultiplePickerConfig, allowsEditing: false }, ({ uri }) => {
      // Appends to the latest list, since the picker answers after this render. The cut keeps the
      // first nine: with 8 pictures the new one fits, with 9 it is dropped. An answer without a
      // `uri` adds nothing.
      if (uri) setImages((now) => [...now, uri].slice(0, MOST_PICTURES));
    });
  }

  function submit() {
    Keyboard.dismiss();
    // Checked before `run`, so an empty text starts no upload.
    if (stringIsEmpty(text)) return DropDownHolder.showError('', '文字不能为空');
    run(async () => {
      if (await post()) navigation.goBack();
    });
  }

  async function post(): Promise<boolean> {
    // Without pictures the upload is skipped; the empty object then gives null for `urls` and no
    // error, so a moment with text alone is sent with `images: null`.
    const { urls = null, error } = images.length ? await Uploader.uploadImages(images) : {};
    if (error) {
      DropDownHolder.showError('', '图片上传出错');
      return false;
    }
    const momentable = { id: friendId, type: 'User' } as const;
    return !(await send(momentActions.postMoment({ momentable, images: urls, text }))).error;
  }

  return (
    <FormPage contentStyle={styles.content} scrollEnabled={!dragging}>
      {/* Locked while the moment is being sent, because changes would be lost. */}
      <View inert={busy} pointerEvents={busy ? 'none' : 'auto'}>
        <TextAreaCell
          title="文字描述这次交流"
          placeholder={placeholderText}
          maxLength={200}
          onChangeText={setText}
        />
        <ImageUploadField
          title="可上传合照或聊天记录截图（可选）"
          images={images}
          max={MOST_PICTURES}
          onAddImage={addPicture}
          onCloseImage={(picture) => setImages(images.filter((one) => one !== picture))}
          onDataChange={setImages}
          onDragStart={() => setDragging(true)}
          onDragEnd={() => setDragging(false)}
        />
        <CheckboxField title="本次交流是线下见面" status={inPerson} onPress={() => setInPerson(!inPerson)} />
      </View>
      <SubmitButton title="上传记录" busy={busy} style={styles.submit} onPress={submit} />
    </FormPage>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: 15 },
  submit: { marginTop: 40 },
});
