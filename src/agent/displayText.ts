import type { SuggestedReply } from '../store/records/groupAgent';
import { countCharacters, isAbsent, isRecord } from './values';

const REPLY_BLOCKS = /<\s*suggested_replies\s*>[\s\S]*?<\s*\/\s*suggested_replies\s*>/gi;
const CONTROL_WORDS = ['stream_completed', 'completed', 'stale'];

const TOOL_CALL = /<\s*(?:\/\s*)?(?:tool_call|function_call)\b[^>]*>/i;
const CREDENTIALS = [
  /\bcallback_url\s*[:=]\s*['"]?https?:\/\//i,
  /\bauthorization\s*[:=]\s*['"]?bearer\s/i,
  /\bhmac\s*[:=]\s*['"]?[0-9a-f]{16}/i,
  /\b(?:access_)?token\s*[:=]\s*['"]?[a-z0-9._-]{16}/i,
];
const SECRET_KEY =
  /(["'])(?:tool_calls?|function_call|arguments|hmac|(?:access_)?token|authorization|callback_url)\1\s*:/i;

const isUnsafe = (text: string) =>
  TOOL_CALL.test(text) ||
  CREDENTIALS.some((pattern) => pattern.test(text)) ||
  (/^[{[]/.test(text) && SECRET_KEY.test(text));

/**
 * Cleans a text of the AI for members. A text that holds a tool call or a credential is refused
 * whole, since a repaired one might still reveal too much.
 */
export function sanitizeDisplayText(value: unknown, most = 12_000): string {
  if (typeof value !== 'string') return '';
  const text = value.replace(REPLY_BLOCKS, '').trim();
  if (CONTROL_WORDS.includes(text.toLowerCase()) || isUnsafe(text)) return '';
  return text.slice(0, most);
}

/** The same for a piece of a longer text: blanks and line breaks at its ends stay. */
export function sanitizeTextPiece(value: unknown): string {
  if (typeof value !== 'string' || !value.trim()) return typeof value === 'string' ? value : '';
  const text = sanitizeDisplayText(value);
  const before = value.slice(0, value.length - value.trimStart().length);
  return text && before + text + value.slice(value.trimEnd().length);
}

/** Refuses a suggestion that is too long or would need cleaning. The limits count characters. */
export function normalizeSuggestedReply(
  value: unknown,
  mostLabel = 120,
  mostReply = 120,
): SuggestedReply | null {
  if (!isRecord(value)) return null;
  const label = offered(value.label, mostLabel);
  const reply = offered(value.reply, mostReply);
  return label && reply ? { label, reply } : null;
}

function offered(value: unknown, most: number): string {
  const text = typeof value === 'string' ? value.trim() : '';
  return countCharacters(text) <= most && sanitizeDisplayText(text) === text ? text : '';
}

/** Returns the valid ones of the first four suggestions. A plain text serves as both label and reply. */
export function normalizeSuggestedReplies(value: unknown): SuggestedReply[] {
  if (!Array.isArray(value)) return [];
  return value.slice(0, 4).flatMap((item) => {
    if (typeof item === 'string') return normalizeSuggestedReply({ label: item, reply: item }) ?? [];
    if (!isRecord(item)) return [];
    const reply = isAbsent(item.reply) ? item.text : item.reply;
    return normalizeSuggestedReply({ label: isAbsent(item.label) ? reply : item.label, reply }) ?? [];
  });
}
