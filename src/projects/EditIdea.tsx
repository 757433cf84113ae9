/*
 * Loads one project into an editable form, tracks whether its text differs from what was loaded,
 * and saves or deletes it. The answer fills the form and the baseline together; edits then pass
 * through `change`, which also works out whether saving means a new review. Saving goes from
 * `submit`, which checks the form and may ask first, to `save`, which uploads pictures before it
 * sends the request. Saving and deleting both leave the page only when the sent action brings back
 * no error.
 */
import { useRef, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import closeIcon from '../image/navigation_close.png';
import { alert, confirm } from '../platform/dialogs';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import { fetchIdeaDetail } from '../store/actions/ideaActions';
import {
  deleteIdea,
  setUploadImageError,
  setUploadImageLoading,
  updateIdeaData,
} from '../store/actions/profileActions';
import type { IdeaDetailRecord } from '../store/records/idea';
import { themeConstants } from '../theme';
import { NavigationBar } from '../ui/bars/NavigationBar';
import { SaveOrDelete } from '../ui/forms/SaveOrDelete';
import { uploadLocal } from '../ui/forms/uploadLocal';
import { useBusy } from '../ui/forms/useBusy';
import { useUnsaved } from '../ui/forms/useUnsaved';
import { LoadingErrorView } from '../ui/LoadingErrorView';
import { useAnswer } from '../ui/useAnswer';
import { IdeaFields } from './IdeaForm/IdeaFields';
import { formOf, type IdeaForm, mistakeIn, requestBody } from './IdeaForm/ideaForm';
import { needsReview } from './IdeaForm/needsReview';

/** Decides whether leaving needs a warning: a changed logo alone needs none. */
const typedIn = ({ cover, ...form }: IdeaForm) => JSON.stringify(form);

/** Loads the whole record from the service. Readers get a public copy, which may be older. */
const OWN = { isSelf: true };

/** Changes or deletes one of the member's own projects. */
export default function EditIdea({ navigation, route }: ScreenProps<'EditIdea'>) {
  const { itemId } = route.params;
  const send = useSend();
  /** `reviewed`: saving sends the project to the review again. */
  const [edited, setEdited] = useState<{ form: IdeaForm; reviewed: boolean }>();
  const form = edited?.form;
  const [saving, runSaving] = useBusy();
  const [deleting, runRemoval] = useBusy();
  // Holds the form as loaded, in the text that `typedIn` makes. A ref is enough, as `setEdited`
  // brings the render that reads it.
  const loaded = useRef('');

  const { answer, loading, view } = useAnswer(
    () => fetchIdeaDetail(itemId, OWN),
    ({ data }) => {
      // Without a detail the form stays undefined, so the page shows no fields and `change` does
      // nothing.
      if (!data?.detail) return;
      const fields = formOf(data.detail);
      loaded.current = typedIn(fields);
      setEdited({ form: fields, reviewed: false });
    },
  );
  const idea = answer?.data;

  // `change` spreads over the old form, which keeps the order of the keys already there, so typing
  // a title back to its first value makes the two texts equal again and no warning is due.
  const changed = !!form && typedIn(form) !== loaded.current;
  const close = useUnsaved(changed, navigation, {
    question: '您编辑的内容还未保存，是否要放弃编辑',
    stay: '编辑',
  });

  // The updater works from `now`, not from the rendered form, so two changes in one batch both
  // survive and both count towards `reviewed`.
  const change = (changeOf: (now: IdeaForm) => Partial<IdeaForm>) =>
    setEdited((now) => {
      if (!now) return now;
      const some = changeOf(now.form);
      const accepted = idea?.detail?.status === 'accepted';
      return {
        form: { ...now.form, ...some },
        reviewed: needsReview(now.reviewed, now.form, some, accepted),
      };
    });

  async function save(from: IdeaDetailRecord, to: IdeaForm) {
    send(setUploadImageLoading());
    // The cover goes first, as '' when there is none: two pictures without a cover give ['',
    // first, second]. A falsy result ends the save with the form still on the screen.
    const uploaded = await uploadLocal([to.cover ?? '', ...to.pictures]);
    if (!uploaded) return send(setUploadImageError());
    const { alertTextOnCanNotDeleteIdea, alertTextOnDeleteIdea, detail } = from;
    const { recruit, status } = detail;
    const asLoaded = { recruit, status, alertTextOnCanNotDeleteIdea, alertTextOnDeleteIdea };
    const { error } = await send(updateIdeaData(requestBody(to, uploaded, asLoaded), itemId));
    if (error) return;
    navigation.goBack();
    // The project's page may be open below this one, and shows the store's record.
    send(fetchIdeaDetail(itemId, OWN));
  }

  function submit(from: IdeaDetailRecord, to: IdeaForm) {
    Keyboard.dismiss();
    const mistake = mistakeIn(to, false);
    if (mistake) return DropDownHolder.showError('', mistake);
    const saveNow = () => void runSaving(() => save(from, to));
    // `reviewed` and `to` belong to the same render, so the question fits the form that `saveNow`
    // will send.
    if (!edited?.reviewed) return saveNow();
    alert('', '编辑项目后会重新提交审核，审核通过后即会自动发布。', [
      { text: '放弃修改', style: 'cancel' },
      { text: '提交审核', onPress: saveNow },
    ]);
  }

  function remove({
    alertTextOnCanNotDeleteIdea: refusal,
    alertTextOnDeleteIdea: question,
  }: IdeaDetailRecord) {
    // A refusal text wins over the question: the member can only dismiss it, and nothing is
    // deleted.
    if (refusal) return alert('', refusal, [{ text: '知道了' }]);
    const removeNow = async () => {
      if (!(await send(deleteIdea(itemId))).error) navigation.goBack();
    };
    // `||` also replaces an empty question by the general one. `removeNow` is handed over as the
    // action to confirm and isn't started here.
    confirm(question || '确认要删除本项目', '删除', () => void runRemoval(removeNow), { destructive: true });
  }

  return (
    <View style={styles.page}>
      <NavigationBar leftIcon={closeIcon} onLeft={close} />
      <LoadingErrorView {...view} loading={loading && !form} loaded={!!form}>
        {form && idea ? (
          <IdeaFields form={form} onChange={change} planText="已上传，可修改权限" navigation={navigation}>
            <SaveOrDelete
              title="确认发布"
              saving={saving}
              deleting={deleting}
              onSave={() => submit(idea, form)}
              onDelete={() => remove(idea)}
            />
          </IdeaFields>
        ) : null}
      </LoadingErrorView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.WHITE_COLOR },
});
