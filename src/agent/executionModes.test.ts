/*
 * Feeds raw service data to the capability adapter and to the execution mode reducer, and checks
 * what they let through. The capability cases start from one complete payload and change single
 * fields, so a failure points at the changed field. The reducer cases replay actions on a state
 * for member 1001. A conversation has to be allowed and requested before it can be restored,
 * because the reducer drops an answer that doesn't match the pending request. Several cases
 * compare with toBe, since an action without effect must return the same object.
 */
import { binding, changed, conversation, message, OTHER_RUN, RUN } from '../../test/agent';
import { adaptCapability, isAgentSurfaceVisible } from './capability';
import {
  createExecutionModeState,
  type ExecutionModeAction,
  executionModeReducer,
  executionModeView,
  validateExecutionBinding,
} from './executionModes';

/**
 * Used in two ways: as a part of the whole payload below, and alone as the raw value of a
 * CAPABILITY action.
 */
const MODES = {
  supported: true,
  contract_version: 1,
  request_schema_version: 3,
  queue_schema_version: 3,
  binding_schema_version: 1,
  default_mode: 'cafe_host',
  allowed_modes: ['cafe_host', 'group_agent'],
};
const CAPABILITIES = {
  surface: 'android_app',
  enabled: true,
  conversation_scope: 'global',
  projection_schema_version: 1,
  grounding_protocol_version: 'ga-grounding-v1',
  streaming: true,
  actions: { view_profile: 'yes', invite_copy: true },
  venue_entry: {
    enabled: true,
    contract_version: 'venue-entry-v1',
    default_space_id: 'community_cafe',
    request_schema_version: 2,
    queue_schema_version: 2,
    greeting_ttl_seconds: 60,
  },
  execution_modes: MODES,
};

test('each part of the agent can be allowed separately', () => {
  // view_profile is 'yes' rather than true and admin_referral is absent. Both come out as false,
  // while the agent and its other parts stay usable.
  expect(adaptCapability(CAPABILITIES)).toMatchObject({
    value: {
      actions: { viewProfile: false, inviteCopy: true, adminReferral: false },
      venueEntry: { enabled: true },
      executionModes: { allowedModes: MODES.allowed_modes },
    },
  });
  // A repeated mode and a greeting time of 5 turn off just the sections they belong to. The agent
  // itself stays enabled.
  const twice = changed(CAPABILITIES, 'execution_modes.allowed_modes', ['cafe_host', 'cafe_host']);
  expect(adaptCapability(changed(twice, 'venue_entry.greeting_ttl_seconds', 5))).toMatchObject({
    value: { enabled: true, venueEntry: { supported: false }, executionModes: { supported: false } },
  });
  // The reason sent by the service, 'tired', isn't passed on but replaced by 'not_available'.
  expect(adaptCapability({ surface: 'ios_app', enabled: false, reason: 'tired' })).toMatchObject({
    value: { reason: 'not_available' },
  });
});

// The string 'true' doesn't count as enabled. A wrong type and an unsupported contract give
// different reasons.
test.each([
  ['surface', 'web', 'invalid_capability'],
  ['enabled', 'true', 'invalid_capability'],
  ['streaming', false, 'unsupported_capability_contract'],
  ['actions', undefined, 'unsupported_capability_contract'],
])('capabilities with %s = %j hide the agent', (path, value, safeReason) => {
  const data = changed(CAPABILITIES, path, value);
  expect(adaptCapability(data)).toEqual({ success: false, safeReason });
  const answer = { ok: true, status: 200, errorCode: null, retryable: false };
  expect(isAgentSurfaceVisible({ ...answer, data })).toBe(false);
  // The same answer with the unchanged payload is visible, so the false above comes from the
  // changed field alone.
  expect(isAgentSurfaceVisible({ ...answer, data: CAPABILITIES })).toBe(true);
});

// '01001' fails for its leading zero. 'ga_mode_group_1001' is well formed but belongs to the other
// mode than the binding's. A null run is valid for a conversation but not for a run, and 'more'
// breaks the exact set of keys.
test.each([
  ['user_id', '01001'],
  ['conversation_id', 'ga_mode_group_1001'],
  ['episode_id', ''],
  ['run_id', RUN.toUpperCase()],
  ['run_id', null],
  ['more', 1],
])('a binding with %s = %j is invalid', (path, value) => {
  expect(validateExecutionBinding(binding(RUN))).toBe(true);
  expect(validateExecutionBinding(changed(binding(RUN), path, value))).toBe(false);
});

/**
 * Folds the actions over a new state. Bindings in the fixtures must name member 1001 too, or the
 * reducer ignores them.
 */
const play = (...actions: ExecutionModeAction[]) =>
  actions.reduce(executionModeReducer, createExecutionModeState('1001'));
const allowed: ExecutionModeAction = { type: 'CAPABILITY', raw: MODES, enabled: true };
const begun: ExecutionModeAction = { type: 'REST_BEGIN', mode: 'cafe_host' };
/**
 * REST_BEGIN creates the fence that RESTORE must bring back. `pending` is set here because MODES
 * allows cafe_host and no other request is open.
 */
const restored = (response: unknown = conversation()) => {
  const state = play(allowed, begun);
  return executionModeReducer(state, { type: 'RESTORE', response, fence: state.pending! });
};
/**
 * Without an input_kind the run isn't a greeting, so it blocks sending until it ends.
 */
const accept: ExecutionModeAction = { type: 'REGISTER_ACK', event: { execution_binding: binding(RUN) } };
const bound = (kind: string, seq: number): ExecutionModeAction => ({
  type: 'BOUND_EVENT',
  event: { kind, seq, execution_binding: binding(RUN) },
});

test('a message can be sent once the mode’s conversation has loaded, but not while a run is open', () => {
  // The mode is allowed, but its partition is still restoring.
  expect(executionModeView(play(allowed), true).canSend).toBe(false);
  const ready = restored();
  expect(executionModeView(ready, true)).toMatchObject({ busy: false, canSend: true });
  const busy = executionModeReducer(ready, accept);
  expect(executionModeView(busy, true)).toMatchObject({ busy: true, canSend: false });
  expect(executionModeReducer(busy, { type: 'SWITCH_BEGIN', mode: 'group_agent' }).errorCode).toBe(
    'execution_mode_busy',
  );
  // A registered run starts at seq -1, so 1 is accepted although 0 didn't come first.
  const done = [bound('task_chunk', 1), bound('task_final', 2)].reduce(executionModeReducer, busy);
  expect(executionModeView(done, true).canSend).toBe(true);
  // 3 is a higher number than 2, but the run has ended, so the chunk is dropped.
  expect(executionModeReducer(done, bound('task_chunk', 3))).toBe(done);
});

/**
 * Has no last_seq, so a restored run starts at -1.
 */
const run = { execution_binding: binding(RUN), status: 'running' };

test.each<[string, object]>([
  [
    'of another member',
    { execution_binding: { ...binding(), user_id: '2', conversation_id: 'ga_mode_cafe_2' } },
  ],
  ['of another episode', { episode_id: 'e2' }],
  ['with a foreign message', { messages: [message({ execution_binding: binding() })] }],
  ['with a run twice', { active_runs: [run, run] }],
  ['with a run that has ended', { active_runs: [{ ...run, status: 'completed' }] }],
])('a conversation %s is refused', (_, fields) => {
  // The refusal ends the request but doesn't store the conversation: the partition is still
  // waiting to be loaded.
  expect(restored({ ...conversation(), ...fields })).toMatchObject({
    errorCode: 'run_binding_conflict',
    phase: 'ready',
    partitions: { cafe_host: { restoring: true } },
  });
});

test('an answer that was requested before a new visit, another sign-in or the loss of the mode is ignored', () => {
  const switching = play(allowed, { type: 'SWITCH_BEGIN', mode: 'group_agent' });
  // Taken before the state moves on, as a request under way would hold it.
  const fence = switching.pending!;
  const raw = { ...MODES, allowed_modes: ['cafe_host'] };
  const withdrawn = executionModeReducer(switching, { type: 'CAPABILITY', raw, enabled: true });
  expect(withdrawn).toMatchObject({ errorCode: 'execution_mode_forbidden', pending: null, phase: 'ready' });
  // The request after ENTER_PAGE gets sequence 1 again, the same as the old fence. Just
  // visitGeneration, 1 against 0, tells them apart.
  const others = [{ type: 'ENTER_PAGE' } as const, { type: 'RESET_ACCOUNT', userId: '1001' } as const].map(
    (action) => executionModeReducer(executionModeReducer(switching, action), begun),
  );
  for (const state of [withdrawn, ...others]) {
    expect(executionModeReducer(state, { type: 'SWITCH_FAIL', fence, errorCode: 'late' })).toBe(state);
    expect(executionModeReducer(state, { type: 'RESTORE', fence, response: {} })).toBe(state);
  }
});

test('runs that the service reports are open from the start', () => {
  // The first run falls back to -1 and the second keeps its reported 3. The first one in the list
  // becomes the active run.
  const active_runs = [run, { ...run, execution_binding: binding(OTHER_RUN), last_seq: 3 }];
  const { cafe_host } = restored({ ...conversation(), active_runs }).partitions;
  expect(cafe_host).toMatchObject({ activeRun: RUN, runs: { [RUN]: { seq: -1 }, [OTHER_RUN]: { seq: 3 } } });
});
