import { useRef, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import closeIcon from '../../image/navigation_close.png';
import { confirm } from '../../platform/dialogs';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { ScreenProps } from '../../shell/navigation';
import { useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { composeEvent, fetchEventDetail, removeEvent, updateEvent } from '../../store/actions/eventActions';
import type { EventRecord } from '../../store/records/event';
import { bodyOf as answerOf } from '../../store/request';
import { themeConstants } from '../../theme';
import { NavigationBar } from '../../ui/bars/NavigationBar';
import { SubmitButton } from '../../ui/forms/SubmitButton';
import { uploadLocal } from '../../ui/forms/uploadLocal';
import { useUnsaved } from '../../ui/forms/useUnsaved';
import { LoadingErrorView } from '../../ui/LoadingErrorView';
import { EventFields } from './EventFields';
import { bodyOf, type EventForm, formOf, mistakeIn, newForm } from './eventForm';

/** Proposes an event, or changes one of the member's own. */
export default function AddEditEvent({ navigation, route }: ScreenProps<'AddEditEvent'>) {
  const [{ event_id: id, callBack }] = useState(route.params);
  const send = useSend();
  const [event, setEvent] = useState<EventRecord>();
  const [form, setForm] = useState<EventForm | undefined>(id ? undefined : newForm);
  const [loading, setLoading] = useState(!!id);
  const [error, setError] = useState<unknown>();
  const [busy, setBusy] = useState<'saving' | 'deleting'>();
  const loaded = useRef<EventForm>(newForm);

  async function load() {
    if (!id) return;
    setLoading(true);
    const result = await send(fetchEventDetail(id));
    const found = answerOf(result)?.data;
    setError(result.error);
    setLoading(false);
    if (!found) return;
    loaded.current = formOf(found);
    setEvent(found);
    setForm(loaded.current);
  }
  useOnce(load);

  const changed = !!form && JSON.stringify(form) !== JSON.stringify(loaded.current);
  const close = useUnsaved(changed, navigation);

  async function save(to: EventForm) {
    Keyboard.dismiss();
    const mistake = mistakeIn(to);
    if (mistake) return DropDownHolder.showError('', mistake);
    setBusy('saving');
    const uploaded = await uploadLocal(to.choosedImages);
    const body = uploaded && bodyOf(to, uploaded);
    const saved = body && answerOf(await send(id ? updateEvent(id, body) : composeEvent(body)))?.data;
    setBusy(undefined);
    if (!saved) return;
    if (!id) DropDownHolder.showSuccess('', '活动已提交，审核通过后即可发布');
    callBack?.(saved);
    navigation.goBack();
  }

  async function remove() {
    if (!id) return;
    setBusy('deleting');
    const { error } = await send(removeEvent(id));
    setBusy(undefined);
    if (error) return;
    callBack?.();
    navigation.goBack();
  }

  return (
    <View style={styles.page}>
      <NavigationBar leftIcon={closeIcon} onLeft={close} />
      <LoadingErrorView loading={loading} error={error} loaded={!!form} onRetry={load}>
        {form ? (
          <EventFields
            title={id ? '编辑活动' : '创建活动'}
            form={form}
            warnings={event}
            busy={!!busy}
            onChange={(changeOf) => setForm((now) => now && { ...now, ...changeOf(now) })}
          >
            <SubmitButton
              title={id ? '保存编辑' : '提交审核'}
              busy={busy === 'saving'}
              disabled={busy === 'deleting'}
              style={styles.submit}
              onPress={() => save(form)}
            />
            {id ? (
              <SubmitButton
                title="删除"
                outlined
                busy={busy === 'deleting'}
                disabled={busy === 'saving'}
                style={styles.remove}
                onPress={() =>
                  confirm('确定要删除此活动吗？', '确定', () => void remove(), { destructive: true })
                }
              />
            ) : null}
          </EventFields>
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
