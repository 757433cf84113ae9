/*
 * Loads a listing into a form, then saves or deletes it. The fields appear once the fetched record
 * has been turned into a form by `formOf`; until then `LoadingErrorView` stands in their place.
 * Saving checks the form, uploads its files and sends the update, while deleting asks for
 * confirmation first. Each has a busy state of its own, and both leave the page only on success.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import closeIcon from '../image/navigation_close.png';
import { confirm } from '../platform/dialogs';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import { fetchRecruitDetail, removeRecruit, updateRecruit } from '../store/actions/recruitActions';
import { themeConstants } from '../theme';
import { NavigationBar } from '../ui/bars/NavigationBar';
import { SaveOrDelete } from '../ui/forms/SaveOrDelete';
import { UploadProgress } from '../ui/forms/UploadProgress';
import { useBusy } from '../ui/forms/useBusy';
import { LoadingErrorView } from '../ui/LoadingErrorView';
import { useAnswer } from '../ui/useAnswer';
import { ListingFields } from './ListingForm/ListingFields';
import { formOf, type ListingForm, mistakeIn, requestBody } from './ListingForm/listing';
import { uploadFiles } from './ListingForm/uploadFiles';

/** Changes or deletes a listing. */
export default function EditRecruit({ navigation, route }: ScreenProps<'EditRecruit'>) {
  const { recruitId, isFromDetail } = route.params;
  const send = useSend();
  // Undefined until the listing has loaded, which is what keeps the fields and buttons off the
  // page.
  const [form, setForm] = useState<ListingForm>();
  const [progress, setProgress] = useState<number>();
  const [updating, update] = useBusy();
  const [deleting, remove] = useBusy();
  // An answer without data leaves the form undefined, so no fields appear.
  const { answer, loading, view } = useAnswer(
    // `isSelf` loads the whole record: its public copy lacks some of the form's fields.
    () => fetchRecruitDetail(recruitId, false, undefined, { isSelf: true }),
    ({ data }) => data && setForm(formOf(data)),
  );
  // A listing counts as initial until the answer says otherwise. This matters for the check: an
  // initial listing needs an `initial_period`, and a later one doesn't.
  const occasion = { isNew: false, isInitial: answer?.data?.is_initial ?? true };

  // The form comes in as an argument because the state may be undefined; the button exists only
  // when there is a form to pass.
  function publish(changed: ListingForm) {
    Keyboard.dismiss();
    const mistake = mistakeIn(changed, occasion);
    if (mistake) return DropDownHolder.showError('', mistake);
    update(async () => {
      // The request needs the addresses that this upload yields, so it can't be sent earlier.
      const files = await uploadFiles(changed, setProgress);
      const { error } = files
        ? await send(updateRecruit(recruitId, requestBody(changed, files.uploaded, files.bp), isFromDetail))
        : {};
      // Comes before the return below, so that a failed save also removes the progress display.
      setProgress(undefined);
      if (!files || error) return;
      // Only some tabs contain this form, so the listing's page may be open in another tab.
      const leadsBack = isFromDetail && navigation.isFocused();
      // Focus is read before this call, because leaving the page would change the answer.
      navigation.goBack();
      // Runs only for a member who came from the listing's page and was still on this form when
      // the save ended.
      if (leadsBack) navigation.navigate('RecruitDetail', { recruitId });
    });
  }

  // `void` drops the promise, so the dialog's handler returns nothing.
  const askToRemove = () =>
    confirm(
      '确认要删除？',
      '删除',
      () =>
        void remove(async () => {
          // A failed deletion keeps the form open with its changes.
          const { error } = await send(removeRecruit(recruitId));
          // The listing's page closes by itself when its listing is deleted.
          if (!error) navigation.goBack();
        }),
      { destructive: true },
    );

  return (
    <View style={styles.page}>
      <NavigationBar leftIcon={closeIcon} onLeft={navigation.goBack} />
      <LoadingErrorView {...view} loading={loading && !form} loaded={!!form}>
        {form ? (
          <ListingFields
            form={form}
            onChange={(change) => setForm((before) => before && change(before))}
            occasion={occasion}
            navigation={navigation}
          >
            <UploadProgress progress={progress} />
            <SaveOrDelete
              title="确认发布"
              saving={updating}
              deleting={deleting}
              onSave={() => publish(form)}
              onDelete={askToRemove}
            />
          </ListingFields>
        ) : null}
      </LoadingErrorView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.WHITE_COLOR },
});
