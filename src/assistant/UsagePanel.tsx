/*
 * Loads the usage records page by page and shows them as cards, one for each group that `groupsOf`
 * makes of them. `useUsage` owns the records, the cursor and the loading and failure flags, and
 * the panel picks its buttons and notices from these. A card sums up its group and, when opened,
 * lists the single calls. The wording for amounts is chosen once in the panel and handed down to
 * the calls.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useOnce } from '../shell/useOnce';
import type { AssistantUsageRecord } from '../store/records/assistant';
import { useBusy } from '../ui/forms/useBusy';
import { Spinner } from '../ui/Spinner';
import { AssistantButton } from './AssistantButton';
import { useAssistant } from './AssistantContext';
import { assistantStyles, colors } from './assistantStyles';
import { assistantRuntime } from './core';
import {
  creditsOf,
  formatCredits,
  formatUsageTime,
  groupsOf,
  isUsagePending,
  type UsageGroup,
  withRecords,
} from './usage';

/** Lists what the assistant's tasks have cost. */
export function UsagePanel({ onClose }: { onClose: () => void }) {
  const { state, t } = useAssistant();
  const { records, cursor, loading, failed, load } = useUsage();
  // Only an explicit `true` counts. A missing quota gives the preview wording, in the first notice
  // as well as in the cards.
  const enforced = state.quota?.enforcement === true;
  const notes = [enforced ? 'quota_enforced' : 'quota_preview', 'quota_incomplete', 'usage_loaded_notice'];
  // After a failure, the retry button replaces the one for more records. It passes `true` if
  // records are already shown, which asks for the next page again, and `false` if there are none,
  // which starts over. The spinner is for the first page only; later pages show just the loading
  // text below the cards.
  return (
    <View style={assistantStyles.overlay}>
      <AssistantButton title={t('back')} style={styles.back} onPress={onClose} />
      <ScrollView contentContainerStyle={styles.content}>
        <Text role="heading" style={[assistantStyles.title, styles.title]}>
          {t('usage_title')}
        </Text>
        {notes.map((note) => (
          <Text key={note} style={assistantStyles.small}>
            {t(note)}
          </Text>
        ))}
        {groupsOf(records).map((group) => (
          <TaskCard
            key={group.task ?? 0}
            group={group}
            consumption={enforced ? 'usage_consumption' : 'usage_credit'}
          />
        ))}
        {!loading && !failed && !records.length ? <Text style={styles.end}>{t('usage_empty')}</Text> : null}
        {failed ? (
          <AssistantButton title={t('usage_failed')} onPress={() => load(records.length > 0)} />
        ) : null}
        {loading ? (
          <View style={styles.loading}>
            {records.length ? null : <Spinner />}
            <Text style={assistantStyles.notice}>{t('usage_loading')}</Text>
          </View>
        ) : null}
        {cursor && !loading && !failed ? (
          <AssistantButton title={t('usage_more')} onPress={() => load(true)} />
        ) : null}
      </ScrollView>
    </View>
  );
}

function useUsage() {
  const [records, setRecords] = useState<AssistantUsageRecord[]>([]);
  const [cursor, setCursor] = useState<number | null>(null);
  const [loading, run] = useBusy();
  const [failed, setFailed] = useState(false);

  // With `more`, the request continues at the cursor and the result is added to the list.
  // Otherwise it starts without a cursor and replaces the list.
  const load = (more: boolean) =>
    void run(async () => {
      // Removes the retry button of an earlier attempt before the new request starts.
      setFailed(false);
      const { ok, data } = await assistantRuntime.fetchUsage(more ? cursor : null);
      // Returns before the records and the cursor are touched. What was loaded stays visible, and
      // a retry asks for the same page. A successful answer without a list of records counts as a
      // failure too.
      if (!ok || !Array.isArray(data?.records)) return setFailed(true);
      // The updater gets the list as it is when the answer arrives, not as it was when the request
      // began.
      setRecords((now) => withRecords(more ? now : [], data.records));
      // `||` turns 0 and a missing value into null as well, which means the end and hides the
      // button for more. A value of 120 is kept and sent with the next request.
      setCursor(data.next_before_id || null);
    });
  // Requests the first page without a tap. The later calls of `load` come from the buttons.
  useOnce(() => load(false));
  return { records, cursor, loading, failed, load };
}

/**
 * The number and time in the card's head are those of the group's first record, so the order
 * within the group matters.
 */
function TaskCard({ group, consumption }: { group: UsageGroup; consumption: string }) {
  const { t } = useAssistant();
  const [open, setOpen] = useState(false);
  const { kind, records } = group;
  // `shown` accepts 0, so `|| undefined` is needed to make a task number of 0 appear as a dash. A
  // number of 12 stays 12.
  const number = shown(records[0]?.task_number || undefined);
  // `creditsOf` returns a translation key with its parameters, not a finished text. `consumption`
  // goes in so that the sum can use the panel's wording.
  const [key, params] = creditsOf(records, consumption);
  return (
    <View style={[assistantStyles.card, styles.card]}>
      <View style={[assistantStyles.row, styles.line]}>
        <Text
          style={assistantStyles.heading}
        >{`${t(`usage_${kind}`)} · ${t('usage_task', { id: number })}`}</Text>
        <Text style={assistantStyles.small}>{formatUsageTime(records[0]?.created_at)}</Text>
      </View>
      <View style={[assistantStyles.row, styles.line]}>
        <Text style={assistantStyles.text}>{t(key, params)}</Text>
        <AssistantButton title={t(open ? 'usage_collapse' : 'usage_expand')} onPress={() => setOpen(!open)} />
      </View>
      {open
        ? records.map((record) => <Call key={record.id} record={record} consumption={consumption} />)
        : null}
    </View>
  );
}

/**
 * A status that isn't listed here, or is missing, is shown as completed.
 */
const STATES: Record<string, string> = { failed: 'usage_error', started: 'usage_started' };
/**
 * Lets through whole numbers from 0 up to the largest safe integer. 0 stays 0, so it differs from
 * an unknown value; -1, 1.5, null and the string "12" become a dash.
 */
const shown = (value: unknown) =>
  Number.isSafeInteger(value) && (value as number) >= 0 ? (value as number) : '—';

function Call({ record, consumption }: { record: AssistantUsageRecord; consumption: string }) {
  const { t } = useAssistant();
  const { credits } = record;
  // A record without details is shown as a call of a model, with dashes for its name and tokens.
  const details = record.details ?? {};
  // This status marks the call of a tool. It is named by its operation, and both token lines are
  // left out.
  const isTool = details.usage_status === 'not_applicable';
  // The order matters: a pending record shows "unknown" even if it already has a number. After
  // that, any number is formatted, 0 included, and only a value that isn't a number reads as no
  // charge.
  const amount = isUsagePending(record)
    ? t('usage_unknown')
    : typeof credits === 'number'
      ? t(consumption, { count: formatCredits(credits) })
      : t('usage_no_charge');
  const name = (isTool ? details.operation : details.model) || '—';
  // For a tool, the second entry is `false`. The filter removes it before the join, so no
  // separator is left behind the status.
  return (
    <View style={styles.call}>
      <View style={[assistantStyles.row, styles.line]}>
        <Text style={assistantStyles.small}>{t(isTool ? 'usage_tool' : 'usage_model', { name })}</Text>
        <Text style={assistantStyles.small}>{amount}</Text>
      </View>
      <Text style={assistantStyles.small}>
        {[
          t(STATES[details.status ?? ''] ?? 'usage_completed'),
          !isTool &&
            t('usage_tokens', { input: shown(details.input_tokens), output: shown(details.output_tokens) }),
        ]
          .filter(Boolean)
          .join(' · ')}
      </Text>
      {isTool ? null : (
        <Text style={assistantStyles.small}>
          {t('usage_extra', {
            cached: shown(details.cached_tokens),
            reasoning: shown(details.reasoning_tokens),
          })}
        </Text>
      )}
      {details.usage_status === 'unknown' ? (
        <Text style={assistantStyles.small}>{t('usage_unknown')}</Text>
      ) : null}
    </View>
  );
}

/**
 * `flatten` gives a plain object that can be spread into `end`. The padding comes after it, so
 * that it overrides one from the shared notice style.
 */
const styles = StyleSheet.create({
  back: { alignSelf: 'flex-start', paddingHorizontal: 15 },
  content: { paddingHorizontal: 15, paddingBottom: 40 },
  title: { marginBottom: 8, fontSize: 20 },
  card: { marginTop: 10, paddingBottom: 6 },
  line: { flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 10 },
  call: { paddingVertical: 8, borderTopWidth: 1, borderTopColor: colors.line },
  loading: { paddingVertical: 30, alignItems: 'center', gap: 12 },
  end: { ...StyleSheet.flatten(assistantStyles.notice), paddingVertical: 30 },
});
