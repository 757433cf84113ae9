/*
 * Checks the cost texts, the formatting and the merging of pages in `usage` with small hand-made
 * records.
 */
import type { AssistantUsageRecord } from '../store/records/assistant';
import { creditsOf, formatCredits, formatUsageTime, withRecords } from './usage';

const record = (credits: number | null, status = 'completed', usage = 'reported') =>
  ({ id: 1, credits, details: { status, usage_status: usage } }) as AssistantUsageRecord;

// A null amount counts as pending while its call hasn't failed, so 1.25 and null give a partial
// 1.25. A failed call without an amount means no charge.
test.each([
  ['counted', [record(1.25), record(0.5)], ['usage_credit', { count: '1.75' }]],
  ['partly counted', [record(1.25), record(null)], ['usage_partial', { count: '1.25' }]],
  ['not counted yet', [record(null, 'started', 'unknown')], ['usage_unknown']],
  ['failed', [record(null, 'failed')], ['usage_no_charge']],
])('a task whose calls are %s', (_, records, text) =>
  expect(creditsOf(records, 'usage_credit')).toEqual(text),
);

test('amounts and times are shortened', () => {
  expect([1.5, 2, 0.1234].map(formatCredits)).toEqual(['1.5', '2', '0.123']);
  // Without a zone, the text is read as local time, so this holds in any time zone.
  expect(formatUsageTime('2026-03-02T09:05:00')).toBe('2026-03-02 09:05');
  expect(formatUsageTime('soon')).toBe('—');
});

test('duplicates and records without an id are left out', () => {
  const [one, two] = [{ id: 1 }, { id: 2 }];
  expect(withRecords([one], [one, two, { id: '3' as unknown as number }])).toEqual([one, two]);
});
