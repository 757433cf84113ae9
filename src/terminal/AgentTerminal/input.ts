import { normalizeSuggestedReply } from '../../agent/displayText';
import { hideKeyboard } from '../../platform/keyboard';
import { selectText } from '../../platform/selectText';
import type { SuggestedReply } from '../../store/records/groupAgent';
import { matchDebugPhrase } from './debugMode';
import type { Terminal } from './terminal';

export const LONGEST_TEXT = 4000;
const TOO_LONG = '消息不能超过 4000 个字符';

/** Sends the text of the field. If the agent refuses it, it stays in the field. */
export function sendInput(terminal: Terminal) {
  const { get, set, debugMode } = terminal;
  const text = get().inputText.trim();
  const phrase = matchDebugPhrase(text);
  if (phrase) return debugMode[phrase]();
  if (!text || !terminal.view().canSend) return;
  const { ok, errorCode } = terminal.sendThroughVenue(text);
  if (ok) {
    set({ inputText: '', uiError: null });
    hideKeyboard();
  } else set({ uiError: errorCode === 'message_too_long' ? TOO_LONG : '当前暂时无法发送，请等待连接恢复' });
}

/** Adds a text to the field, below what the member has written. It isn't sent. */
export function addToInput(terminal: Terminal, text: string) {
  const { inputText } = terminal.get();
  const next = inputText.trim() ? `${inputText}\n${text}` : text;
  if (next.length > LONGEST_TEXT) return terminal.set({ uiError: TOO_LONG });
  terminal.set({
    inputText: next,
    uiError: null,
    reactionPicker: null,
    historyOpen: false,
    legacyHistory: null,
  });
  terminal.focusInput();
}

/** Puts a ready answer into the field with its text selected, so that typing replaces it. */
export function applySuggestion(terminal: Terminal, suggestion: SuggestedReply) {
  const { reply } = normalizeSuggestedReply(suggestion, 120, 200) ?? {};
  if (!reply) return;
  terminal.set({ inputText: reply, uiError: null, historyOpen: false, legacyHistory: null });
  // The text can be selected only after it has been drawn.
  requestAnimationFrame(() => selectText(terminal.input.current, reply));
}

/** Adds a coaster with this text, unless there is one already. */
export function saveNote({ get, set }: Terminal, text: string) {
  const { savedNotes } = get();
  if (text && !savedNotes.includes(text)) set({ savedNotes: [...savedNotes, text] });
}
