/*
 * Collects a text and up to three pictures and adds them to an existing review. The pictures stay
 * local until submit, which uploads them first, because the review refers to them by their
 * uploaded addresses. Only when the service returns the review does the page hand it to callBack
 * and close. In all other cases the page stays open with its input, so the member can try again.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, Text, TextInput, View } from 'react-native';
import upload from '../image/upload_image.png';
import { screenWidth } from '../shell/commonUtils/metrics';
import { stringIsEmpty } from '../shell/commonUtils/texts';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import { composeEventReview } from '../store/actions/eventActions';
import { bodyOf } from '../store/request';
import { palette, themeConstants } from '../theme';
import { FormPage } from '../ui/forms/FormPage';
import { pickPicture } from '../ui/forms/pickPicture';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { UploadThumbnail } from '../ui/forms/UploadThumbnail';
import { uploadLocal } from '../ui/forms/uploadLocal';
import { useUnsaved } from '../ui/forms/useUnsaved';

const MOST = 3;
/**
 * The 50 consists of the page's padding, 15 on each side, and two gaps of 10 between three
 * pictures. On a screen 380 wide, each picture gets (380 - 50) / 3 = 110.
 */
const SIDE = (screenWidth - 50) / MOST;

/** Adds text and pictures to a participant's review. */
export default function ReviewEvent({ navigation, route }: ScreenProps<'ReviewEvent'>) {
  // Keeps the params of the first render, so the review being written can't change while the page
  // is open.
  const [{ eventId, reviewId, callBack }] = useState(route.params);
  const send = useSend();
  const [comment, setComment] = useState('');
  const [choosedImages, setImages] = useState<string[]>([]);
  // Either a text or a picture is enough to count as unsaved input.
  useUnsaved(!!comment || choosedImages.length > 0, navigation);

  // Each step depends on the one before, and a failed step ends the function early.
  async function submit() {
    Keyboard.dismiss();
    if (stringIsEmpty(comment)) return DropDownHolder.showError('', '评论不能为空');
    const uploaded = await uploadLocal(choosedImages, '图片上传失败');
    if (!uploaded) return;
    // The position is the order in which the pictures were chosen, counted from 0. Two pictures
    // get the positions 0 and 1.
    const detail = choosedImages.map((picture, position) => ({ url: uploaded.get(picture) ?? '', position }));
    // Without pictures, detail.length is 0, and spreading 0 adds nothing, so the request has no
    // detail field at all.
    const review = bodyOf(
      await send(
        composeEventReview(eventId, {
          review_id: reviewId,
          ...(detail.length && { detail }),
          comment: comment.trim(),
        }),
      ),
    )?.data;
    // No data means that the request failed. Leaving here would lose the text.
    if (!review) return;
    callBack?.(review);
    navigation.goBack();
  }
  // The input keeps its own text and only reports it to setComment. The handlers of the pictures
  // use the newest list instead of the one from this render, because a picture may arrive later.
  // The slice keeps the limit even then: a fourth picture is dropped.
  return (
    <FormPage contentStyle={styles.page}>
      <TextInput
        multiline
        aria-label="评价"
        maxLength={200}
        placeholder="在这里输入文字"
        placeholderTextColor={themeConstants.ASSIST_COLOR}
        onChangeText={setComment}
        style={styles.input}
      />
      <Text style={styles.hint}>最多可以分享3张活动现场的照片哦！</Text>
      <View style={styles.pictures}>
        {choosedImages.map((picture, index) => (
          <UploadThumbnail
            key={picture}
            imageURI={picture}
            uploader={upload}
            containerStyle={styles.tile}
            imageStyle={styles.picture}
            label={`第 ${index + 1} 张照片`}
            onClose={() => setImages((now) => now.filter((other) => other !== picture))}
          />
        ))}
        {choosedImages.length < MOST ? (
          <UploadThumbnail
            uploader={upload}
            containerStyle={styles.tile}
            imageStyle={styles.picture}
            label="添加照片"
            onPress={() => pickPicture((picture) => setImages((now) => [...now, picture].slice(0, MOST)))}
          />
        ) : null}
      </View>
      <SubmitButton title="提交评价" style={styles.submit} onPress={submit} />
    </FormPage>
  );
}

const styles = StyleSheet.create({
  page: { paddingHorizontal: 15, paddingTop: 15 },
  input: {
    height: 160,
    padding: 12,
    borderRadius: 5,
    fontSize: themeConstants.TEXT_FONT,
    lineHeight: 22,
    textAlignVertical: 'top',
    color: themeConstants.TEXT_COLOR,
    backgroundColor: themeConstants.SELECTABLE_BACK_COLOR,
    outlineWidth: 0,
  },
  hint: { marginTop: 15, fontSize: themeConstants.SMALLTITLE_FONT, lineHeight: 18, color: palette.caption },
  pictures: { marginTop: 10, flexDirection: 'row', gap: 10 },
  tile: { marginTop: 0 },
  picture: { width: SIDE, height: SIDE, borderRadius: 3 },
  submit: { marginTop: 40 },
});
