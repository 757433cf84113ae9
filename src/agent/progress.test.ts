/*
 * Pins which live and stored progress records are accepted, when one progress counts as a step
 * back from another, and which line is shown for a run. The cases take a valid payload from the
 * shared helpers and override a few fields, so a refusal comes from the rule that the case is
 * named after.
 */
import { progressPayload, RUN, storedProgress } from '../../test/agent';
import type { SearchLog } from '../store/records/groupAgent';
import {
  adaptLatestProgress,
  adaptLiveProgress,
  isProgressRegression,
  visibleActivityText,
} from './progress';
import type { AgentProgress } from './types';

/**
 * The hash is copied from the payload because a live event is refused when the two differ. The
 * case "another route" changes the payload's side alone.
 */
const envelope = {
  deep_attempt_id: 'attempt',
  deep_attempt_number: 1,
  seq: 3,
  routing_snapshot_hash: progressPayload().routing_snapshot_hash,
};
const live = (fields = {}) => adaptLiveProgress(envelope, { ...progressPayload(), ...fields });
/**
 * Both counts must be set in this phase and null in the others, so phase and counts change
 * together. Zero is a valid count.
 */
const COMPLETED = { phase: 'tool_completed', step_result_count: 2, aggregate_result_count: 0 };
const NO_STEP = { plan_id: null, plan_step_id: null, request_index: null };

// 'constructor' is inherited by plain objects, so that case fails if the code table is read by
// more than its own keys.
test.each([
  ['a known step', {}, '正在查询公开成员…'],
  ['an unknown step', { display_code: 'constructor' }, '正在处理…'],
  ['results', { ...COMPLETED, display_code: 'search_step_complete' }, '已汇总 0 条公开结果，继续整理…'],
  ['the longest time', { elapsed_ms: 600_000 }, '正在查询公开成员…'],
])('%s', (_, fields, text) => expect(live(fields)?.text).toBe(text));

test.each([
  ['a key too many', { more: 1 }],
  ['too long a time', { elapsed_ms: 600_001 }],
  ['a search without its intent', { intent: null }],
  ['another route', { routing_snapshot_hash: `sha256:${'b'.repeat(64)}` }],
  ['results before the end', { step_result_count: 1 }],
  ['an end without results', { ...COMPLETED, step_result_count: null }],
  ['a search without its step', { plan_step_id: null }],
  ['a step outside a search', { phase: 'composing' }],
])('progress with %s is refused', (_, fields) => expect(live(fields)).toBeNull());

test('stored progress must not be newer than the last event of its run', () => {
  const latest = (fields: object, lastSeq: unknown = 2) =>
    adaptLatestProgress({ ...storedProgress(), ...fields }, { lastSeq });
  expect(latest({})).toMatchObject({ seq: 2, planStepId: 'step' });
  // Seq 3 lies beyond the last event 2, a null lastSeq leaves nothing to compare with, and 'now'
  // is not a time.
  expect([latest({ seq: 3 }), latest({}, null), latest({ occurred_at: 'now' })]).toEqual([null, null, null]);
});

test.each([
  ['to an earlier phase', { phase: 'composing', ...NO_STEP }, {}, true],
  ['to the begin of a finished search', COMPLETED, {}, true],
  ['to the next search', COMPLETED, { request_index: 2 }, false],
])('going %s', (_, last, next, isBack) => {
  expect(isProgressRegression(live(last), live(next))).toBe(isBack);
  // A new attempt may start over, so the same pair of phases stops being a step back once the
  // attempt numbers differ.
  const other = { ...live(next), deepAttemptNumber: 2 } as AgentProgress;
  expect(isProgressRegression(live(last), other)).toBe(false);
});

test('one line says what a run is searching for', () => {
  const log = { search_id: `${RUN}:step:1`, resource: 'weekly', query: '（无关键词）' } as SearchLog;
  expect(visibleActivityText(live())).toBe('正在查询公开成员');
  // The log's resource outranks the one of the display code, and ' Q = 制造 ' loses its spaces and
  // prefix.
  expect(
    visibleActivityText(live(COMPLETED), [{ ...log, resource: 'ideas', query: ' Q = 制造 ' }], RUN),
  ).toBe('已完成创业机会查询：制造');
  expect(visibleActivityText(live(), [log], RUN)).toBe('正在查询博客周报：Kinmora博客 · 近 7 日文章');
  expect(visibleActivityText(live({ phase: 'intent_resolved', ...NO_STEP }))).toBe('本轮理解为：找人');
  expect(visibleActivityText(live({ phase: 'composing', ...NO_STEP }))).toBeNull();
});
