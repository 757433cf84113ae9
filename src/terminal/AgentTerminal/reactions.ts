/*
 * Lets the member vote on marked passages of a reply and turn those votes into a new message. A
 * press opens the picker, which lives in the screen's state; from there a vote is saved through
 * the agent or the passage is quoted in the input field. `reactionSaving` locks these steps while
 * a vote is on its way. The summary of votes is also the basis of the request to rewrite a reply.
 */
import type { GestureResponderEvent } from 'react-native';
import { screenHeight, screenWidth } from '../../shell/commonUtils/metrics';
import type { ReactionSpan } from '../../store/records/groupAgent';
import { addToInput } from './input';
import type { Terminal } from './terminal';
import type { TerminalMessage } from './view/messages';
import { plainWords } from './words';

/** The possible votes on a passage. */
export const SCALE = [
  { score: -2, icon: '😖', label: '非常不认同' },
  { score: -1, icon: '🙁', label: '不认同' },
  { score: 1, icon: '🙂', label: '认同' },
  { score: 2, icon: '🤩', label: '非常认同' },
] as const;

export type Reactable = Pick<TerminalMessage, 'runId' | 'text' | 'reactionSpans' | 'reactionVotes'>;

/**
 * Without a vote the lookup gives undefined, which equals no score, so there is no icon.
 */
export const iconOf = ({ reactionVotes }: Reactable, { id }: ReactionSpan): string | undefined =>
  SCALE.find(({ score }) => score === reactionVotes[id])?.icon;

/** Groups the member's votes on a reply, from full agreement down. */
export function reactionSummary({ text, reactionSpans, reactionVotes }: Reactable) {
  // Spans whose quote doesn't stand at the stated place are left out. Filtering also makes a new
  // array, so sorting doesn't reorder the message's own spans.
  const spans = reactionSpans
    .filter(({ start, end, quote }) => text.slice(start, end) === quote)
    .sort((a, b) => a.start - b.start);
  // Copied first, because `reverse` works in place and would turn the shared scale around.
  return [...SCALE]
    .reverse()
    .map((entry) => ({
      ...entry,
      quotes: spans.filter(({ id }) => reactionVotes[id] === entry.score).map(({ quote }) => quote),
    }))
    .filter(({ quotes }) => quotes.length > 0);
}

export const inQuotes = (quotes: readonly string[]) =>
  quotes.map((quote) => `「${plainWords(quote)}」`).join('、');

/** A message that asks the host to rewrite a reply by the member's votes; empty without votes. */
export function reorganizePrompt(message: Reactable): string {
  const lines = reactionSummary(message).map(({ label, quotes }) => `${label}：${inQuotes(quotes)}`);
  if (!lines.length) return '';
  const wish =
    '请按我的看法重新整理你这条回复。以下是我对其中原话的态度，请保留我认同的观点，重新考虑我不认同的观点：';
  return [wish, ...lines].join('\n');
}

export function openPicker(
  { get, set }: Terminal,
  { runId, reactionVotes }: Reactable,
  { id: spanId, quote }: ReactionSpan,
  { nativeEvent }: GestureResponderEvent,
) {
  // Saving needs the run's id. During a save the picker must not change, since the end of that
  // save closes whichever one is open.
  if (!runId || get().reactionSaving) return;
  // A press by keyboard has no coordinates.
  const { pageX = screenWidth / 2, pageY = screenHeight / 2 } = nativeEvent ?? {};
  set({ reactionPicker: { runId, spanId, quote, pageX, pageY, score: reactionVotes[spanId] ?? null } });
}

/** Saves a vote; null takes it back. It is shown once the service has stored it. */
export async function saveReaction(terminal: Terminal, score: number | null): Promise<void> {
  const { get, set, facade, toast } = terminal;
  const { reactionPicker: picker, reactionSaving } = get();
  if (!picker || reactionSaving) return;
  // Set before the await, so that a second press returns above instead of sending another vote.
  set({ reactionSaving: true });
  const { ok } = await facade.setMessageReaction(picker.runId, picker.spanId, score);
  // The screen may have closed during the request; then its state is left alone.
  if (!terminal.isOpen()) return;
  // The picker closes after a failure too, and only the toast tells that the vote wasn't stored.
  set({ reactionSaving: false, reactionPicker: null });
  if (!ok) toast('态度暂未保存，请再试一次');
}

/**
 * `addToInput` closes the picker when the text fits. If it would be too long, the picker stays
 * open and an error shows.
 */
export function quotePassage(terminal: Terminal) {
  const { reactionPicker, reactionSaving } = terminal.get();
  if (reactionPicker && !reactionSaving)
    addToInput(terminal, `展开说说：${inQuotes([reactionPicker.quote])}`);
}

export function reorganize(terminal: Terminal, message: Reactable) {
  const prompt = reorganizePrompt(message);
  // Without votes the prompt is empty and the field stays untouched.
  if (prompt && !terminal.get().selfTestActive) addToInput(terminal, prompt);
}
