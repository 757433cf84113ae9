/*
 * Checks which recommendations the parser accepts, what it leaves out of them, and how
 * applyProjection treats the result when cards are already on screen. Most cases change one path
 * of a valid projection that holds a same-group and a cross-group candidate. Reason codes are
 * compared exactly, so the order of the parser's checks matters wherever a change breaks more than
 * one rule.
 */
import { candidate, changed, projection, RUN } from '../../test/agent';
import { applyProjection } from './cards';
import { parseRecommendationProjection } from './projection';
import { createInitialGroupAgentState } from './reducer';

const REFERRAL = { status: 'dispatched', receipt_id: 'referral:r1' } as const;
/**
 * A cross-group candidate must be connected by an admin referral, and a dispatched one needs its
 * receipt. Id 8 keeps it apart from the first candidate, whose id is 7.
 */
const stranger = candidate({
  candidate_id: '8',
  source_scope: 'cross_group',
  connection: { type: 'admin_referral', ...REFERRAL },
});
/**
 * With one candidate of either scope, 'mixed' is the only source_scope that fits. The timestamp
 * 5000 is what the later case with 4000 is older than.
 */
const two = projection([candidate(), stranger], { source_scope: 'mixed', server_timestamp: 5000 });

test('candidates have their allowed actions and visible fields', () => {
  // Markup of this kind costs the candidate its invite text, not its place in the list.
  const broken = changed(two, 'candidates.0.invite_text', '<tool_call>x</tool_call>');
  const masked = changed(changed(broken, 'candidates.1.is_masked', true), 'candidates.1.avatar', 'a.png');
  // One of the three groups remains: 相关群 is a placeholder name, and the last entry repeats id 12,
  // so the earlier name is kept.
  const grouped = changed(masked, 'candidates.0.shared_groups', [
    { group_name: '相关群' },
    { group_name: '苏州制造', group_id: '12' },
    { group_name: '苏州制造业', group_id: '12' },
  ]);
  const result = parseRecommendationProjection(grouped, { expectedRunId: RUN });
  // The first candidate has no referral and gets the default status with a null receipt. The
  // second takes its referral from its connection.
  expect(result).toMatchObject({
    success: true,
    value: {
      candidates: [
        {
          display_name: '周明远',
          can_view_profile: true,
          admin_referral: { status: 'not_requested', receipt_id: null },
          shared_groups: [{ group_name: '苏州制造', group_id: '12' }],
        },
        { can_view_profile: false, admin_referral: REFERRAL },
      ],
    },
  });
  const [first, second] = result.success ? result.value!.candidates : [];
  // Values that were left out must be missing as keys, not present but empty.
  expect(first).not.toHaveProperty('invite_text');
  expect(second).not.toHaveProperty('avatar');
});

// A value can fail for different reasons by place. 'copied' is a known status for the first
// candidate, which then lacks its receipt, but it is no referral status for the second. A blank
// run_id is reported as missing before it is compared with the expected run.
test.each<[string, unknown, string]>([
  ['schema_version', '1', 'unsupported_projection_schema'],
  ['run_id', ' ', 'missing_projection_run_id'],
  ['run_id', 'other', 'projection_run_mismatch'],
  ['recommendation_status', 'done', 'invalid_recommendation_status'],
  ['source_scope', 'all', 'invalid_projection_source_scope'],
  ['source_scope', 'same_group', 'projection_source_scope_mismatch'],
  ['invite_status', null, 'invalid_invite_status'],
  ['candidate_count', -1, 'invalid_candidate_count'],
  ['candidate_count', 1, 'candidate_count_mismatch'],
  ['receipt_id', 'artifact:a:b', 'invalid_artifact_receipt'],
  ['server_timestamp', 'yesterday', 'invalid_server_timestamp'],
  ['candidates.0.is_masked', 'no', 'invalid_masked_flag'],
  ['candidates.1.candidate_id', '7', 'invalid_or_duplicate_candidate_id'],
  ['candidates.0.source_scope', 'public', 'invalid_candidate_scope'],
  ['candidates.0.connection', null, 'invalid_candidate_connection'],
  ['candidates.0.connection.status', 'requested', 'invalid_same_group_connection'],
  ['candidates.0.connection.status', 'copied', 'invalid_copy_receipt'],
  ['candidates.0.connection.receipt_id', 'telemetry:1', 'unexpected_copy_receipt'],
  ['candidates.1.connection.status', 'copied', 'invalid_cross_group_connection'],
  ['candidates.1.connection.receipt_id', null, 'invalid_referral_receipt'],
  ['candidates.1.connection.status', 'not_requested', 'unexpected_referral_receipt'],
  ['candidates.0.admin_referral', { status: 'sent' }, 'invalid_independent_admin_referral'],
  ['candidates.0.admin_referral', { status: 'requested' }, 'invalid_independent_admin_referral_receipt'],
  [
    'candidates.0.admin_referral',
    { ...REFERRAL, status: 'not_requested' },
    'unexpected_independent_admin_referral_receipt',
  ],
  ['candidates.1.admin_referral', { ...REFERRAL, status: 'accepted' }, 'inconsistent_admin_referral'],
])('%s = %j refuses all candidates', (path, value, safeReason) => {
  const result = parseRecommendationProjection(changed(two, path, value), { expectedRunId: RUN });
  expect(result).toEqual({ success: false, safeReason });
});

test('invalid public members are left out', () => {
  // '012' and 'x' are not plain positive numbers, the second '12' is a duplicate and null is no
  // id, so 12 and 13 remain. Without a display name the id supplies one.
  const ids = ['12', '012', 'x', '12', null, '13'];
  const candidates = ids.map((candidate_id) => ({ candidate_id }));
  expect(parseRecommendationProjection({ schema_version: 2, run_id: RUN, candidates })).toMatchObject({
    value: { candidate_count: 2, candidates: [{ display_name: '用户12' }, { candidate_id: '13' }] },
  });
});

/**
 * No run is expected here, so a projection of another run parses and applyProjection has to decide
 * about it.
 */
const value = (record: unknown) => parseRecommendationProjection(record);
const shown = () => applyProjection(createInitialGroupAgentState(), value(two));

// The first goes from 5000 back to 4000, the second from dispatched back to requested, and the
// third brings no candidates for another run while cards are shown.
test.each<[string, object]>([
  ['older', changed(two, 'server_timestamp', 4000)],
  [
    'a step back in a referral',
    changed(two, 'candidates.1.connection', {
      type: 'admin_referral',
      status: 'requested',
      receipt_id: 'referral:r1',
    }),
  ],
  ['suddenly empty', projection([], { run_id: 'next', source_scope: 'none' })],
])('a recommendation that is %s changes nothing on screen', (_, next) => {
  const state = shown();
  // Compares by identity: the old projection object must be kept, not replaced by an equal one.
  expect(applyProjection(state, value(next)).projection).toBe(state.projection);
});

test('an unreadable recommendation disables the old cards until a valid one arrives', () => {
  // A count of 9 for two candidates is refused. The old cards stay visible, but their actions are
  // switched off.
  const broken = applyProjection(shown(), value(changed(two, 'candidate_count', 9)));
  expect(broken).toMatchObject({
    projection: { run_id: RUN },
    actionsDisabled: true,
    reconcileReason: 'projection_invalid',
  });
  const next = changed(two, 'run_id', 'next');
  expect(applyProjection(broken, value(next))).toMatchObject({
    projection: { run_id: 'next' },
    actionsDisabled: false,
    projectionError: null,
  });
});
