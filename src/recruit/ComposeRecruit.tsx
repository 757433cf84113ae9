/*
 * Collects a new listing and publishes it. `ListingFields` edits the form held here, and `publish`
 * takes it through three steps: check, upload of the files, then the request with the uploaded
 * addresses. The page closes only when all of them succeed; otherwise the form stays as it was
 * filled in.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import closeIcon from '../image/navigation_close.png';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import { composeRecruit } from '../store/actions/recruitActions';
import { themeConstants } from '../theme';
import { NavigationBar } from '../ui/bars/NavigationBar';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { UploadProgress } from '../ui/forms/UploadProgress';
import { useBusy } from '../ui/forms/useBusy';
import { ListingFields } from './ListingForm/ListingFields';
import { type ListingForm, mistakeIn, type Occasion, requestBody } from './ListingForm/listing';
import { uploadFiles } from './ListingForm/uploadFiles';

/**
 * Kept outside the component because it's the same for each new listing; it decides which rows are
 * shown and required.
 */
const occasion: Occasion = { isNew: true, isInitial: true };

/** The form that adds a business to the quick-recruit showcase. */
export default function ComposeRecruit({ navigation, route }: ScreenProps<'ComposeRecruit'>) {
  const send = useSend();
  const [form, setForm] = useState<ListingForm>({ answers: {}, licenses: [], onepagers: [] });
  const [progress, setProgress] = useState<number>();
  const [busy, run] = useBusy();

  function publish() {
    Keyboard.dismiss();
    // Checked before the upload, so an incomplete form costs no transfer.
    const mistake = mistakeIn(form, occasion);
    if (mistake) return DropDownHolder.showError('', mistake);
    run(async () => {
      const files = await uploadFiles(form, setProgress);
      // Without uploaded files no request is sent, and the empty object only lets `error` be read.
      const { error } = files ? await send(composeRecruit(requestBody(form, files.uploaded, files.bp))) : {};
      // Cleared ahead of the check below, so the progress display also goes away when the upload
      // or request has failed.
      setProgress(undefined);
      if (!files || error) return;
      navigation.goBack();
    });
  }

  return (
    <View style={styles.page}>
      <NavigationBar leftIcon={closeIcon} onLeft={navigation.goBack} />
      <ListingFields
        form={form}
        onChange={setForm}
        occasion={occasion}
        options={route.params.options}
        navigation={navigation}
      >
        <UploadProgress progress={progress} />
        <SubmitButton title="确认发布" busy={busy} style={styles.submit} onPress={publish} />
      </ListingFields>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.WHITE_COLOR },
  submit: { marginTop: 40 },
});
