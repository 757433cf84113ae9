/*
 * Fills a form from a circle, an unsaved earlier edit or a proposal, and sends the result through
 * `assistantRuntime.updateCircle`. Each edit is also copied to a map outside the component, so it
 * outlives an unmount; `leave` is the one way out that deletes the copy. Saving, resuming and
 * closing go through `update`, which turns the answer into a boolean, and `closeIf`, which leaves
 * the editor only on true. After a failure the form therefore stays as typed.
 */
import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, Text, TextInput, View } from 'react-native';
import { alert, confirm } from '../platform/dialogs';
import { ASSISTANT_LIMITS } from '../store/assistantLimits';
import type { CircleChanges } from '../store/records/assistant';
import { themeConstants } from '../theme';
import { useBusy } from '../ui/forms/useBusy';
import { AssistantButton } from './AssistantButton';
import { useAssistant } from './AssistantContext';
import { assistantStyles, colors } from './assistantStyles';
import type { Proposal } from './CircleTalk';
import { type AssistantCircle, assistantRuntime, errorText } from './core';

interface CircleEditorProps {
  circle: AssistantCircle;
  /** The assistant's proposal. It fills the form in place of the circle's own values. */
  proposal?: Proposal;
  onClose: () => void;
}

const { circle: MOST_TEXT, condition: LONGEST, conditions: MOST } = ASSISTANT_LIMITS;
/**
 * Removes line breaks without putting a space in their place, so pasted lines are joined directly.
 */
const oneLine = (text: string) => text.replace(/[\r\n]+/g, '');

/**
 * The names match those of `CircleChanges`, since `save` spreads the form into the request.
 * `conditions` holds the rows as typed, blank ones included; they are cleaned only for saving.
 */
interface Form {
  title: string;
  description: string;
  owner_introduction: string;
  conditions: string[];
}

/** What was typed when something else closed the panel, such as a notification, by circle. */
const unsaved = new Map<number, { version: number; form: Form }>();

/** Lets the owner edit a circle's announcement, and publish, pause or close the circle. */
export function CircleEditor({ circle, proposal, onClose }: CircleEditorProps) {
  const { state, t, upgrade } = useAssistant();
  // The version that filled the form. With it, the service notices a change made elsewhere in the meantime.
  const [begun] = useState(() => (proposal ? undefined : unsaved.get(circle.id)));
  // Held in state, so a newer `circle` does not move it. If the text was begun on version 3 and
  // the circle is now at 4, the save still sends 3.
  const [version] = useState(begun?.version ?? circle.version);
  // Runs once per mount. An unsaved edit comes first, unless there is a proposal, whose values
  // then replace those of the circle. Later changes of `circle` or `proposal` do not reach the
  // form.
  const [form, setForm] = useState((): Form => {
    if (begun) return begun.form;
    const { title = '', description = '', conditions = [] } = { ...circle, ...proposal };
    // The introduction is taken from the circle even when there is a proposal, and an empty one
    // falls back to the default. An empty list of conditions becomes one blank row, so that there
    // is a field to type in.
    return {
      title,
      description,
      owner_introduction: circle.owner_introduction || circle.owner_introduction_default || '',
      conditions: conditions.length ? conditions : [''],
    };
  });
  const loaded = useRef(form);
  // The comparison is by object, not by content. An untouched form is not stored, so the next
  // mount starts from the circle's current values. A restored form counts as untouched too, but
  // its entry is still in the map.
  useEffect(() => {
    if (form !== loaded.current) unsaved.set(circle.id, { version, form });
  }, [circle.id, version, form]);
  // The entry must go before the editor closes, or the next mount would bring back text that was
  // saved or given up.
  function leave() {
    unsaved.delete(circle.id);
    onClose();
  }
  const [running, run] = useBusy();
  // Merges into the latest form, so changes to different fields before a render do not undo each
  // other. Each call makes a new object, which is how the effect above notices an edit.
  const set = (change: Partial<typeof form>) => setForm((now) => ({ ...now, ...change }));
  // Line breaks are removed before the cut, so they do not use up any of the allowed length.
  const setCondition = (index: number, text: string) =>
    set({
      conditions: form.conditions.map((one, at) => (at === index ? oneLine(text).slice(0, LONGEST) : one)),
    });

  // Resolves to true only if the service accepted the change; no answer counts as a failure.
  // `from` is the version the change is based on, and changes of status alone leave it out. If the
  // limit on circles is the reason for a refusal, a dialog also offers the upgrade.
  async function update(changes: CircleChanges, from?: number) {
    const answer = await assistantRuntime.updateCircle(changes, from);
    if (answer && !answer.ok && answer.error === 'assistant_circle_limit') {
      alert(t('circle_limit_title'), t('error_assistant_circle_limit'), [
        { text: t('cancel'), style: 'cancel' },
        { text: t('quota_upgrade'), onPress: () => upgrade('circles') },
      ]);
    }
    return answer?.ok === true;
  }
  const closeIf = (work: Promise<boolean>) => run(async () => void ((await work) && leave()));

  const { status } = circle;
  // The rows `a`, a blank one and ` b ` become `a` and `b`.
  const conditions = form.conditions.map((one) => one.trim()).filter(Boolean);
  // Blank rows do not count towards the number, but the length is measured on the untrimmed row.
  // Typing cannot exceed either limit here, so this concerns values that came with the circle or a
  // proposal. Such a long row is shown whole, and cut at its first edit.
  const unfit = conditions.length > MOST || form.conditions.some((one) => one.length > LONGEST);
  const busy = state.busy || running;
  // `conditions` has to follow `...form` to replace the raw rows with the cleaned ones. Saving a
  // draft also makes it active; with any other status the request contains no status.
  const save = () =>
    closeIf(
      update({ ...form, conditions, ...(status === 'draft' && { status: 'active' as const }) }, version),
    );
  // Sends the status alone. Text typed but not saved is not part of the request, and is dropped
  // when the editor closes.
  const end = () =>
    confirm(t('close_confirm'), t('close_title'), () => void closeIf(update({ status: 'closed' })), {
      title: t('close_title'),
      destructive: true,
    });
  // The buttons at the bottom depend on the status: an active circle can be paused, a paused one
  // resumed, and all but a closed one can be closed.
  return (
    <View style={assistantStyles.overlay}>
      <AssistantButton title={t('back')} style={styles.back} onPress={leave} />
      <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        {state.error ? <Text style={styles.error}>{errorText(state.error, state.uiConfig)}</Text> : null}
        <Text role="heading" style={[assistantStyles.title, styles.title]}>
          {t('circle_editor_title')}
        </Text>
        <Label text={t('circle_title_label')} />
        <TextInput
          aria-label={t('circle_title_label')}
          value={form.title}
          maxLength={MOST_TEXT.title}
          onChangeText={(text) => set({ title: oneLine(text) })}
          style={[assistantStyles.input, styles.name]}
        />
        <Label text={t('circle_content_label', { type: circle.type })} />
        <TextInput
          multiline
          aria-label={t('circle_content_label', { type: circle.type })}
          value={form.description}
          maxLength={MOST_TEXT.description}
          onChangeText={(description) => set({ description })}
          style={[assistantStyles.input, styles.long]}
        />
        <Label text={t('owner_intro_label')} />
        <TextInput
          multiline
          aria-label={t('owner_intro_label')}
          value={form.owner_introduction}
          maxLength={MOST_TEXT.owner_introduction}
          onChangeText={(owner_introduction) => set({ owner_introduction })}
          style={[assistantStyles.input, styles.long]}
        />
        <Label text={t('conditions_label')} />
        {form.conditions.map((condition, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: conditions have no id, only a position
          <View key={index} style={[assistantStyles.row, styles.condition]}>
            <View style={[assistantStyles.input, assistantStyles.row, assistantStyles.fill, styles.counted]}>
              <TextInput
                aria-label={`${t('conditions_label')} ${index + 1}`}
                value={condition}
                maxLength={Math.max(LONGEST, condition.length)}
                placeholder={t('condition_placeholder')}
                placeholderTextColor={themeConstants.ASSIST_COLOR}
                onChangeText={(text) => setCondition(index, text)}
                style={styles.conditionText}
              />
              <Text style={assistantStyles.small}>{`${condition.length}/${LONGEST}`}</Text>
            </View>
            <AssistantButton
              title="−"
              label={t('remove_condition')}
              style={styles.remove}
              onPress={() => set({ conditions: form.conditions.filter((_, at) => at !== index) })}
            />
          </View>
        ))}
        {form.conditions.length < MOST ? (
          <AssistantButton
            title={t('add_condition')}
            style={styles.add}
            onPress={() => set({ conditions: [...form.conditions, ''] })}
          />
        ) : null}
      </ScrollView>
      <View style={styles.foot}>
        <AssistantButton
          primary
          title={t(status === 'draft' ? 'activate_circle' : 'save_circle')}
          disabled={busy || unfit}
          onPress={() => void save()}
        />
        <View style={[assistantStyles.row, styles.others]}>
          {status === 'active' ? (
            <AssistantButton
              title={t('pause_circle')}
              disabled={busy}
              onPress={() =>
                void closeIf(assistantRuntime.updateCircle({ status: 'paused' }).then(() => true))
              }
            />
          ) : null}
          {status === 'paused' ? (
            <AssistantButton
              title={t('resume_circle')}
              disabled={busy}
              onPress={() => void closeIf(update({ status: 'active' }))}
            />
          ) : null}
          {status !== 'closed' ? (
            <AssistantButton title={t('close_circle')} disabled={busy} onPress={end} />
          ) : null}
        </View>
      </View>
    </View>
  );
}

/**
 * A heading below that of the page. It is not linked to the field under it, which is why each
 * field repeats the text as its `aria-label`.
 */
const Label = ({ text }: { text: string }) => (
  <Text role="heading" aria-level={2} style={[assistantStyles.small, styles.label]}>
    {text}
  </Text>
);

const styles = StyleSheet.create({
  back: { alignSelf: 'flex-start', paddingHorizontal: 15 },
  content: { paddingHorizontal: 15, paddingBottom: 30 },
  error: {
    marginBottom: 10,
    padding: 12,
    borderRadius: 8,
    backgroundColor: colors.own,
    color: colors.mainText,
  },
  title: { fontSize: 20 },
  label: { marginTop: 16, marginBottom: 6 },
  name: { fontSize: 20, lineHeight: 28 },
  long: { height: 90 },
  condition: { gap: 10, marginBottom: 10 },
  counted: { gap: 8 },
  conditionText: {
    flex: 1,
    minWidth: 0,
    fontSize: 15,
    lineHeight: 22,
    color: themeConstants.TEXT_COLOR,
    outlineWidth: 0,
  },
  remove: { width: 30, minHeight: 30, borderRadius: 15, backgroundColor: colors.own },
  add: { alignSelf: 'flex-start' },
  foot: { padding: 15, borderTopWidth: 1, borderTopColor: colors.line },
  others: { justifyContent: 'space-around' },
});
