/*
 * Pins down which texts of the AI are shown, blanked or cut, mostly with pairs that lie just
 * inside and just outside a rule.
 */
import { normalizeSuggestedReplies, sanitizeDisplayText, sanitizeTextPiece } from './displayText';

/**
 * The block holds a token long enough to be refused, so the text around it survives only if blocks
 * are removed before the search for secrets.
 */
const BLOCK = '< Suggested_Replies >token: abcdefghijklmnopqr</ suggested_replies >';

// The token pattern needs 16 characters: the value ending in p has 16 and is refused, the one
// ending in o has 15 and stays.
test.each([
  ['a number', 5, ''],
  ['a control word', ' COMPLETED ', ''],
  ['nearly a control word', 'completed!', 'completed!'],
  ['a block of suggestions', `先 ${BLOCK} 后`, '先  后'],
  ['a tool call', '好 <tool_call name="x">', ''],
  ['nearly a tool call', '<tool_calls>', '<tool_calls>'],
  ['a token', 'token: abcdefghijklmnop', ''],
  ['a short token', 'token: abcdefghijklmno', 'token: abcdefghijklmno'],
  ['another word', 'user_token: abcdefghijklmnop', 'user_token: abcdefghijklmnop'],
  ['a bearer', 'Authorization="Bearer x', ''],
  ['a signature', 'hmac=0123456789abcdef', ''],
  ['a callback', "callback_url: 'https://x", ''],
  ['raw data', '{"arguments" : 1}', ''],
  ['data in a sentence', '见 {"arguments" : 1}', '见 {"arguments" : 1}'],
  ['a secret far behind', `${'字'.repeat(12_001)} token: abcdefghijklmnop`, ''],
  ['a long text', '字'.repeat(12_001), '字'.repeat(12_000)],
])('%s', (_, text, shown) => expect(sanitizeDisplayText(text)).toBe(shown));

test('pieces of a reply keep their line breaks, and secrets are removed', () => {
  const pieces = ['你好', '\n\n', '- 第一 ', 'token: abcdefghijklmnop'];
  expect(pieces.map(sanitizeTextPiece).join('')).toBe('你好\n\n- 第一 ');
});

test('the valid ones of the first four suggestions are offered unchanged', () => {
  // Each emoji takes two UTF-16 units, so this has a length of 240 but counts as 120 characters,
  // exactly the limit.
  const emoji = '😀'.repeat(120);
  expect(
    normalizeSuggestedReplies([emoji, ' 找人 ', { text: '聊聊' }, { label: '', reply: '好' }, '五']),
  ).toEqual([
    { label: emoji, reply: emoji },
    { label: '找人', reply: '找人' },
    { label: '聊聊', reply: '聊聊' },
  ]);
  expect(normalizeSuggestedReplies([`${emoji}多`, 'stale', null])).toEqual([]);
});
