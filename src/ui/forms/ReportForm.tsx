/*
 * Collects a reason, an explanation and one picture in local state and turns them into a single
 * request when the button is pressed. The selector, the text field and the picker each write one
 * piece of that state, and `submit` reads all three. The picture is uploaded before the request is
 * built, because the request contains its web address. The screen closes only after the request
 * has succeeded, so a failure leaves the member's input in place.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import upload from '../../image/upload_image.png';
import { ImagePickerManager } from '../../platform/ImagePickerManager';
import { imagePickerConfig } from '../../shell/commonUtils/choices';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { Navigation } from '../../shell/navigation';
import { useSend } from '../../shell/store';
import type { RequestAction } from '../../store/request';
import { ImageButton } from '../ImageButton';
import { Separator } from '../Separator';
import { FormPage } from './FormPage';
import { ReportReasonSelector } from './ReportReasonSelector';
import { SubmitButton } from './SubmitButton';
import { TextAreaCell } from './TextAreaCell';
import { Uploader } from './Uploader';

interface Report {
  category: string;
  /** The web address of the uploaded picture. */
  image: string;
  description: string;
}

interface ReportFormProps {
  /** The reasons to choose from. */
  reports: readonly string[];
  /** Returns the request that sends the report. */
  report: (report: Report) => RequestAction;
  navigation: Pick<Navigation, 'goBack'>;
}

const SHORTEST = 5;

/** Reports a member or project to the service, with a reason, a text and a picture. */
export function ReportForm({ reports, report, navigation }: ReportFormProps) {
  const send = useSend();
  // The selector shows the first reason as selected without calling `onPress`, so this state has
  // to start with the same reason. With an empty list it starts as an empty string.
  const [category, setCategory] = useState(reports[0] ?? '');
  const [text, setText] = useState('');
  const [picture, setPicture] = useState<string>();

  function choosePicture() {
    ImagePickerManager.showImagePicker({ ...imagePickerConfig, allowsEditing: false }, ({ data, uri }) => {
      // A result without `data` changes nothing, so a picture chosen earlier stays.
      if (data) setPicture(uri);
    });
  }

  async function submit() {
    Keyboard.dismiss();
    const description = text.trim();
    // Counts the trimmed text: three letters between four spaces are 7 characters, but only 3
    // count, so they are refused. The upper limit of 100 is kept by the field's `maxLength`.
    if (description.length < SHORTEST) return DropDownHolder.showError('', '补充说明为5~100字');
    if (!picture) return DropDownHolder.showError('', '请上传图片');
    const { url, error } = await Uploader.uploadImage(picture);
    if (error !== undefined) return DropDownHolder.showError('', error);
    // After an error the form stays open. Another try doesn't upload the same picture again,
    // because `Uploader` remembers the web address for each local one.
    if ((await send(report({ category, image: url, description }))).error) return;
    DropDownHolder.showSuccess('', '感谢您的举报，我们会积极处理');
    navigation.goBack();
  }

  return (
    <FormPage>
      <ReportReasonSelector
        reports={reports}
        onPress={(reason) => {
          Keyboard.dismiss();
          setCategory(reason);
        }}
      />
      <Separator />
      <View style={styles.proof}>
        <TextAreaCell
          title="举证补充说明"
          placeholder="补充文字说明或上传截图佐证您举报的内容，将会更容易通过审核哦(5~100字)"
          maxLength={100}
          onChangeText={setText}
        />
        <ImageButton
          image={picture ? { uri: picture } : upload}
          label={picture ? '更换图片' : '添加图片'}
          imageStyle={styles.picture}
          buttonStyle={styles.add}
          onPress={choosePicture}
        />
      </View>
      <SubmitButton title="提交举报" style={styles.submit} onPress={submit} />
    </FormPage>
  );
}

const styles = StyleSheet.create({
  proof: { paddingHorizontal: 15 },
  add: { alignSelf: 'flex-start', marginTop: 15 },
  picture: { width: 105, height: 105, borderRadius: 5 },
  submit: { marginTop: 40 },
});
