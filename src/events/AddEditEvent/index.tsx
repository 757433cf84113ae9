/*
 * Serves both to compose an event and to edit an existing one; the presence of event_id in the
 * route decides which. A new event starts from newForm at once, while an edited one has no form
 * until fetchEventDetail has answered. The loaded ref keeps the baseline against which the current
 * form is compared to detect unsaved changes. Saving checks the form, uploads its images, sends
 * the request, hands the saved record to callBack and goes back; deleting, offered only with an
 * id, ends the same way without a record.
 */
import { useRef, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import closeIcon from '../../image/navigation_close.png';
import { confirm } from '../../platform/dialogs';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { ScreenProps } from '../../shell/navigation';
import type { Id } from '../../shell/routeParams';
import { useSend } from '../../shell/store';
import { composeEvent, fetchEventDetail, removeEvent, updateEvent } from '../../store/actions/eventActions';
import { bodyOf } from '../../store/request';
import { themeConstants } from '../../theme';
import { NavigationBar } from '../../ui/bars/NavigationBar';
import { SaveOrDelete } from '../../ui/forms/SaveOrDelete';
import { uploadLocal } from '../../ui/forms/uploadLocal';
import { useBusy } from '../../ui/forms/useBusy';
import { useUnsaved } from '../../ui/forms/useUnsaved';
import { LoadingErrorView } from '../../ui/LoadingErrorView';
import { useAnswer } from '../../ui/useAnswer';
import { EventFields } from './EventFields';
import { type EventForm, formOf, mistakeIn, newForm, requestBody } from './eventForm';

/** The form that proposes an event or changes one of the member's own. */
export default function AddEditEvent({ navigation, route }: ScreenProps<'AddEditEvent'>) {
  // Held in state so that the id and callBack stay those of the first render, even if the route
  // params change later.
  const [{ event_id: id, callBack }] = useState(route.params);
  const send = useSend();
  const [form, setForm] = useState<EventForm | undefined>(id ? undefined : newForm);
  const [saving, save] = useBusy();
  const [deleting, remove] = useBusy();
  const loaded = useRef<EventForm>(newForm);

  const { answer, loading, view } = useAnswer(id ? () => fetchEventDetail(id) : undefined, ({ data }) => {
    if (!data) return;
    // The ref is filled first because setForm reads it. The render that follows compares two
    // identical forms, so a freshly loaded event doesn't count as changed.
    loaded.current = formOf(data);
    setForm(loaded.current);
  });

  // Compares the serialised text, so typing a letter and deleting it again brings this back to
  // false.
  const changed = !!form && JSON.stringify(form) !== JSON.stringify(loaded.current);
  const close = useUnsaved(changed, navigation);

  function submit(to: EventForm) {
    Keyboard.dismiss();
    const mistake = mistakeIn(to);
    // Returns before save is called, so a form with a mistake uploads and sends nothing.
    if (mistake) return DropDownHolder.showError('', mistake);
    save(async () => {
      // Each step runs only if the one before gave a value: a falsy upload result skips the
      // request, and an answer without data leaves the form open for another try.
      const uploaded = await uploadLocal(to.choosedImages);
      const body = uploaded && requestBody(to, uploaded);
      const saved = body && bodyOf(await send(id ? updateEvent(id, body) : composeEvent(body)))?.data;
      if (!saved) return;
      if (!id) DropDownHolder.showSuccess('', '活动已提交，审核通过后即可发布');
      callBack?.(saved);
      navigation.goBack();
    });
  }

  const removeNow = (eventId: Id) =>
    remove(async () => {
      if ((await send(removeEvent(eventId))).error) return;
      callBack?.();
      navigation.goBack();
    });

  return (
    <View style={styles.page}>
      <NavigationBar leftIcon={closeIcon} onLeft={close} />
      <LoadingErrorView {...view} loading={loading && !form} loaded={!!form}>
        {form ? (
          <EventFields
            title={id ? '编辑活动' : '创建活动'}
            form={form}
            warnings={answer?.data}
            onChange={(changeOf) => setForm((now) => now && { ...now, ...changeOf(now) })}
          >
            <SaveOrDelete
              title={id ? '保存编辑' : '提交审核'}
              saving={saving}
              deleting={deleting}
              onSave={() => submit(form)}
              onDelete={
                id
                  ? () =>
                      confirm('确定要删除此活动吗？', '确定', () => void removeNow(id), { destructive: true })
                  : undefined
              }
            />
          </EventFields>
        ) : null}
      </LoadingErrorView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.WHITE_COLOR },
});
