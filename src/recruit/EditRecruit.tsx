import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import closeIcon from '../image/navigation_close.png';
import { confirm } from '../platform/dialogs';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import { useOnce } from '../shell/useOnce';
import { fetchRecruitDetail, removeRecruit, updateRecruit } from '../store/actions/recruitActions';
import { bodyOf as answerOf } from '../store/request';
import { themeConstants } from '../theme';
import { NavigationBar } from '../ui/bars/NavigationBar';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { UploadProgress } from '../ui/forms/UploadProgress';
import { useBusy } from '../ui/forms/useBusy';
import { LoadingErrorView } from '../ui/LoadingErrorView';
import { ListingFields } from './ListingForm/ListingFields';
import { bodyOf, formOf, type ListingForm, mistakeIn } from './ListingForm/listing';
import { uploadFiles } from './ListingForm/uploadFiles';

/** Changes or deletes a listing. */
export default function EditRecruit({ navigation, route }: ScreenProps<'EditRecruit'>) {
  const { recruitId, isFromDetail } = route.params;
  const send = useSend();
  const [form, setForm] = useState<ListingForm>();
  const [isInitial, setInitial] = useState(true);
  const [loading, setLoading] = useState(true);
  const [error, setError] = useState<unknown>();
  const [progress, setProgress] = useState<number>();
  const [updating, update] = useBusy();
  const [deleting, remove] = useBusy();
  const occasion = { isNew: false, isInitial };

  async function load() {
    setLoading(true);
    // Its owner needs all of it; what the public sees would fill only a part of the form.
    const result = await send(fetchRecruitDetail(recruitId, false, undefined, { isSelf: true }));
    const listing = answerOf(result)?.data;
    setError(result.error);
    if (listing) {
      setForm(formOf(listing));
      setInitial(listing.is_initial);
    }
    setLoading(false);
  }
  useOnce(() => void load());

  function publish(changed: ListingForm) {
    Keyboard.dismiss();
    const mistake = mistakeIn(changed, occasion);
    if (mistake) return DropDownHolder.showError('', mistake);
    update(async () => {
      const files = await uploadFiles(changed, setProgress);
      const { error } = files
        ? await send(updateRecruit(recruitId, bodyOf(changed, files.uploaded, files.bp), isFromDetail))
        : {};
      setProgress(undefined);
      if (!files || error) return;
      // Not every tab has this form: the listing's page may stand in another one. Whoever has gone elsewhere stays.
      const leadsBack = isFromDetail && navigation.isFocused();
      navigation.goBack();
      if (leadsBack) navigation.navigate('RecruitDetail', { recruitId });
    });
  }

  const askToRemove = () =>
    confirm(
      '确认要删除？',
      '删除',
      () =>
        void remove(async () => {
          const { error } = await send(removeRecruit(recruitId));
          // The page of the listing leaves by itself.
          if (!error) navigation.goBack();
        }),
      { destructive: true },
    );

  return (
    <View style={styles.page}>
      <NavigationBar leftIcon={closeIcon} onLeft={navigation.goBack} />
      <LoadingErrorView loading={loading} error={error} loaded={!!form} onRetry={load}>
        {form ? (
          <ListingFields
            form={form}
            onChange={(change) => setForm((before) => before && change(before))}
            occasion={occasion}
            busy={updating || deleting}
            navigation={navigation}
          >
            <UploadProgress progress={progress} />
            <SubmitButton
              title="确认发布"
              busy={updating}
              disabled={deleting}
              style={styles.submit}
              onPress={() => publish(form)}
            />
            <SubmitButton
              outlined
              title="删除"
              busy={deleting}
              disabled={updating}
              style={styles.remove}
              onPress={askToRemove}
            />
          </ListingFields>
        ) : null}
      </LoadingErrorView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.WHITE_COLOR },
  submit: { marginTop: 40 },
  remove: { marginTop: 15 },
});
