/*
 * Collects one or two photos, and for investors some further answers, then checks them and hands
 * them in. The route's mode and type decide which papers are asked for, and with them the heading,
 * the sample picture and the rules. The photos are kept as an ordered list of addresses that both
 * thumbnails read by position. Handing in runs the check for mistakes first and submits if it
 * finds none.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, Text, View } from 'react-native';
import plus from '../../../image/small_plus.png';
import secondPicture from '../../../image/verification_upload.png';
import { ImagePickerManager } from '../../../platform/ImagePickerManager';
import { UMAnalyticsModule } from '../../../platform/UMAnalyticsModule';
import { imagePickerConfig } from '../../../shell/commonUtils';
import { DropDownHolder } from '../../../shell/DropDownHolder';
import type { ParamsOf, ScreenProps } from '../../../shell/navigation';
import { useSend } from '../../../shell/store';
import { uploadErrorToLogger } from '../../../store/actions/loggerActions';
import { palette, themeConstants } from '../../../theme';
import { FloatingBackButton } from '../../../ui/bars/FloatingBackButton';
import { FormPage } from '../../../ui/forms/FormPage';
import { SubmitButton } from '../../../ui/forms/SubmitButton';
import { UploadThumbnail } from '../../../ui/forms/UploadThumbnail';
import { useUnsaved } from '../../../ui/forms/useUnsaved';
import { WarningText } from '../../../ui/forms/WarningText';
import { Picture } from '../../../ui/Picture';
import { Touch } from '../../../ui/Touch';
import { formStyles } from '../../formStyles';
import { InvestorFields } from './InvestorFields';
import { papersFor } from './papers';
import { type Investor, mistakeIn } from './proof';
import { useSubmit } from './useSubmit';

/**
 * Turns off editing in the picker, overriding whatever the shared settings say, so the photo is
 * used as it was taken.
 */
const config = { ...imagePickerConfig, allowsEditing: false };

/**
 * Lives outside the component because the page compares by identity: the investor counts as
 * touched once it is no longer this very object. Every change makes a new object, so typing
 * something and deleting it again still counts.
 */
const nothing: Investor = { areas: [], min: '', max: '', wechat: '' };

/** Takes photos of the documents that verify who the member is. */
export default function VerificationRole({ navigation, route }: ScreenProps<'VerificationRole'>) {
  const { mode, type, currentRole, navigationTitle } = route.params;
  const send = useSend();
  // Holds at most two addresses, the first document before the second. The second place is offered
  // when there is exactly one photo and the mode isn't 'name', so a name is proved with a single
  // photo.
  const [photos, setPhotos] = useState<string[]>([]);
  const [investor, setInvestor] = useState(nothing);
  const leave = useUnsaved(photos.length > 0 || investor !== nothing, navigation);
  const submit = useSubmit(navigation, route.params);
  const papers = papersFor(mode, type);
  // Undefined for every other type, which keeps the investor's answers out of both the check and
  // the submission.
  const asInvestor = type === 'investor' ? investor : undefined;
  // Becomes a text only if the last attempt was rejected and a reason was given; otherwise it is
  // falsy and no warning text is passed.
  const refused = currentRole?.verification?.status === 'rejected' && currentRole.verification.failed_reason;

  // Replaces the first photo and keeps the second: [a, b] with c becomes [c, b], and an empty list
  // becomes [c].
  const putFirst = (uri: string) => setPhotos(([, ...others]) => [uri, ...others]);
  // Adds or replaces the second photo: [a] with b becomes [a, b], and [a, b] with c becomes [a,
  // c].
  const putSecond = (uri: string) => setPhotos(([first = uri]) => [first, uri]);
  // Removes by address, not by position. Taking a out of [a, b] leaves [b], so the second photo
  // moves up to the first place and the button for adding another appears again.
  const remove = (photo?: string) => setPhotos((before) => before.filter((one) => one !== photo));

  function chooseFirst() {
    ImagePickerManager.showImagePicker(config, (answer) => {
      // A photo counts only if the answer has both data and an address. Every other answer goes to
      // the log, and one with an error is also counted in the analytics.
      if (answer.data && answer.uri) return putFirst(answer.uri);
      send(uploadErrorToLogger(`image picker response:${JSON.stringify(answer)}`));
      if (answer.error) UMAnalyticsModule.onEventWithMap('image_picker_error', { error: answer.error });
    });
  }
  const chooseSecond = () =>
    ImagePickerManager.showImagePicker(config, ({ data, uri }) => {
      // An answer without a photo leaves the list as it is and, unlike for the first photo, isn't
      // logged.
      if (data && uri) putSecond(uri);
    });

  function handIn() {
    Keyboard.dismiss();
    // The check sees the same photos and investor that are submitted below, so nothing is sent
    // while it still finds a mistake.
    const mistake = mistakeIn(photos, asInvestor);
    if (mistake) return DropDownHolder.showError('', mistake);
    return submit(photos, asInvestor);
  }

  return (
    <View style={formStyles.page}>
      <FloatingBackButton black ground={themeConstants.WHITE_COLOR} onPress={leave} />
      <FormPage contentStyle={formStyles.belowArrow}>
        <Text role="heading" aria-level={2} style={formStyles.heading}>
          {navigationTitle ?? papers.heading}
        </Text>
        {currentRole && mode !== 'name' ? (
          <Text numberOfLines={1} style={styles.experience}>{`正在认证经历“${nameOf(route.params)}”`}</Text>
        ) : null}
        <WarningText
          warningText={refused ? `上次没有通过：${refused}` : undefined}
          warningStyle={styles.refused}
        />
        <UploadThumbnail
          label="证明材料"
          imageURI={photos[0]}
          uploader={papers.placeholder}
          onPress={chooseFirst}
          onClose={() => remove(photos[0])}
        />
        {photos.length === 1 && mode !== 'name' ? (
          <Touch style={styles.add} onPress={chooseSecond}>
            <Picture source={plus} />
            <Text style={styles.addText}>添加新的图片</Text>
          </Touch>
        ) : null}
        {photos[1] ? (
          <UploadThumbnail
            label="第二张证明材料"
            imageURI={photos[1]}
            uploader={secondPicture}
            onPress={chooseSecond}
            onClose={() => remove(photos[1])}
          />
        ) : null}
        <View style={styles.rules}>
          <Text role="heading" aria-level={2} style={styles.rulesTitle}>
            材料要求
          </Text>
          {papers.rules.map((rule) => (
            <Text key={rule} style={styles.rule}>
              {rule}
            </Text>
          ))}
          {papers.note ? <Text style={styles.note}>{papers.note}</Text> : null}
        </View>
        {asInvestor ? (
          <InvestorFields investor={investor} navigation={navigation} onChange={setInvestor} />
        ) : null}
        <SubmitButton title="提交认证" style={formStyles.submit} onPress={handIn} />
      </FormPage>
    </View>
  );
}

/** Returns the work or education as one line. */
function nameOf({ mode, currentRole = { id: 0, start_year: 0, end_year: 0 } }: ParamsOf<'VerificationRole'>) {
  // The default for currentRole has no names, so all four would be undefined; the page calls this
  // only when there is a currentRole.
  const { title, company, school, major } = currentRole;
  // Education gives the school and major, any other mode the title and company. A missing part
  // becomes empty but keeps the separator: a school without a major ends in ' | '.
  return (mode === 'edu' ? [school, major] : [title, company]).join(' | ');
}

const { ASSIST_COLOR, DIVISION_BACK_COLOR, MAIN_COLOR, SMALLTITLE_FONT, SUNTEXT_FONT, TEXT_COLOR } =
  themeConstants;
const styles = StyleSheet.create({
  experience: { marginTop: 4, fontSize: SUNTEXT_FONT, lineHeight: 20, color: palette.inkSoft },
  refused: { marginTop: 10 },
  add: {
    height: 44,
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
  },
  addText: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: MAIN_COLOR, textDecorationLine: 'underline' },
  rules: { marginTop: 20, padding: 15, borderRadius: 8, backgroundColor: DIVISION_BACK_COLOR },
  rulesTitle: {
    marginBottom: 6,
    fontSize: SUNTEXT_FONT,
    lineHeight: 20,
    fontWeight: 'bold',
    color: TEXT_COLOR,
  },
  rule: { fontSize: SMALLTITLE_FONT, lineHeight: 22, color: palette.inkSoft },
  note: { marginTop: 6, fontSize: SMALLTITLE_FONT, lineHeight: 20, color: ASSIST_COLOR },
});
