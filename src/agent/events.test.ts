/*
 * Checks the reading of socket frames, the socket state, topics and search logs. The sample frames
 * are first understood as they are; then one path of a frame is altered and the exact reason for
 * refusing it is expected. Frames of the chat source hold the agent's fields in the message
 * itself, those of the task source hold them deeper in the body.
 */
import {
  binding,
  candidate,
  changed,
  chatFrame,
  OTHER_RUN,
  progressPayload,
  projection,
  RUN,
  taskFrame,
  VISIT,
  venueFrame,
} from '../../test/agent';
import { adaptGroupAgentEvent, adaptWebSocketState, normalizeConversationTopic } from './events';
import { adaptSearchLogs } from './searchLogs';

/**
 * Where a task frame keeps the agent's fields; the altered paths below start from here.
 */
const AGENT = 'message.body.group_agent';
/**
 * The payload of a greeting takes no extra fields, as the case with `payload.more` shows.
 */
const greeting = {
  result_kind: 'greeting',
  reply: '晚上好',
  suggested_replies: [{ label: '聊聊', reply: '聊聊' }],
};
const greeted = venueFrame('task', { event: 'final', seq: 1, payload: greeting });
const welcomed = venueFrame('chat', {
  action: 'accepted',
  effective_mode: 'day',
  expires_at: '2026-03-01T09:01:00Z',
});
const progress = taskFrame('progress', 2, progressPayload(), {
  deep_attempt_id: 'attempt',
  deep_attempt_number: 1,
  routing_snapshot_hash: progressPayload().routing_snapshot_hash,
});
/**
 * The empty reply makes the reader fall back to text. The second span quotes words that don't
 * stand at 0 to 2 of that text, so only the first is expected back.
 */
const final = taskFrame('final', 5, {
  reply: '',
  text: '找到两位',
  suggested_replies: ['看看第一位'],
  conversation_topic: '苏州\n制造业',
  reaction_spans: [
    { id: 'span_1', start: 0, end: 2, quote: '找到' },
    { id: 'span_2', start: 0, end: 2, quote: '别的' },
  ],
  chat_access_control: { code: 'chat_session_required' },
  recommendation_projection: projection([candidate()]),
  search_logs: [{ search_id: 's', query: 'Bearer abc.def 制造' }],
});

// Progress without a payload has no schema version and gets the generic text. An unknown
// terminal_reason becomes null, and a missing error code becomes run_failed.
test.each<[string, object, object]>([
  ['an accepted message', chatFrame(), { kind: 'accepted', clientMessageId: 'm1', runId: RUN }],
  [
    'a message refused before its run',
    chatFrame({ action: 'error', run_id: undefined, execution_binding: binding(), error: 'rate_limited' }),
    { kind: 'error', errorCode: 'rate_limited', runId: null, admissionRejected: true },
  ],
  ['progress', progress, { kind: 'progress', seq: 2, text: '正在查询公开成员…' }],
  ['progress of another kind', taskFrame('progress', 0), { progress: null, text: '正在处理…' }],
  ['a piece', taskFrame('chunk', 3, { text: '\n好 ' }), { kind: 'chunk', text: '\n好 ' }],
  [
    'a failure',
    taskFrame('error', 4, { terminal_reason: 'bored' }),
    { errorCode: 'run_failed', terminalReason: null },
  ],
  [
    'the end',
    final,
    {
      text: '找到两位',
      suggestedReplies: [{ reply: '看看第一位' }],
      conversationTopic: '苏州 制造业',
      reactionSpans: [{ id: 'span_1' }],
      controlCode: 'chat_session_required',
      projectionResult: { success: true },
      searchLogs: [{ run_id: RUN, query: 'Bearer [redacted] 制造' }],
    },
  ],
  ['a visit', welcomed, { inputKind: 'venue_event', visitId: VISIT, runId: OTHER_RUN, effectiveMode: 'day' }],
  ['a greeting', greeted, { kind: 'final', text: '晚上好', suggestedReplies: [{ label: '聊聊' }] }],
])('%s is understood', (_, frame, event) => {
  expect(adaptGroupAgentEvent(frame)).toMatchObject({ success: true, value: event });
});

// The reasons also show the order of the checks: a foreign run id is reported as a conflict before
// the frame's kind or completeness is looked at. A greeting's label of 41 characters is refused,
// although ordinary suggestions may have 120.
test.each<[string, object, string, unknown, string]>([
  ['a frame', chatFrame(), 'message', null, 'invalid_native_envelope'],
  ['a frame', chatFrame(), 'source_channel', 'mail', 'unknown_native_source'],
  ['a frame', chatFrame(), 'message.run_id', OTHER_RUN, 'run_binding_conflict'],
  ['a frame', chatFrame(), 'message.action', 'new_message', 'invalid_chat_agent_event'],
  ['a frame', chatFrame(), 'message.messageId', ' ', 'incomplete_chat_agent_event'],
  ['an event', final, `${AGENT}.event`, 'party', 'invalid_task_agent_event'],
  ['an event', final, `${AGENT}.seq`, -1, 'incomplete_task_agent_event'],
  ['an event', final, `${AGENT}.execution_binding.user_id`, '01001', 'run_binding_conflict'],
  [
    'an event',
    final,
    `${AGENT}.payload.recommendation_projection.execution_binding`,
    binding(OTHER_RUN),
    'run_binding_conflict',
  ],
  ['progress', progress, `${AGENT}.execution_binding`, undefined, 'run_binding_conflict'],
  ['progress', progress, `${AGENT}.payload.execution_binding`, binding(OTHER_RUN), 'run_binding_conflict'],
  ['progress', progress, `${AGENT}.payload.elapsed_ms`, -1, 'invalid_progress_event'],
  ['a greeting', greeted, 'message.action', 'other', 'invalid_venue_envelope'],
  ['a greeting', greeted, `${AGENT}.visit_id`, 'here', 'invalid_venue_event'],
  ['a greeting', greeted, `${AGENT}.memory_scope_id`, 'community_cafe_host', 'invalid_venue_event'],
  ['a greeting', greeted, `${AGENT}.payload.more`, 1, 'invalid_venue_event'],
  [
    'a greeting',
    greeted,
    `${AGENT}.payload.suggested_replies.0.label`,
    '字'.repeat(41),
    'invalid_venue_event',
  ],
  ['a visit', welcomed, 'message.effective_mode', 'night', 'invalid_venue_event'],
  ['a visit', welcomed, 'message.expires_at', 'soon', 'invalid_venue_event'],
])('%s with another %s… is dropped', (_, frame, path, value, safeReason) => {
  // The exact comparison also makes sure that no part of the event comes along with the reason.
  expect(adaptGroupAgentEvent(changed(frame, path, value))).toEqual({ success: false, safeReason });
});

test('the transport is ready once the socket and both channels are', () => {
  const state = { socket: 'connected', chat_channel: 'connected', task_channel: 'connected' };
  expect(adaptWebSocketState(state)).toMatchObject({ value: { transportReady: true } });
  expect(adaptWebSocketState({ ...state, task_channel: 'pending' })).toMatchObject({
    value: { transportReady: false },
  });
  // A state outside the known list is an error, which differs from a known state that just isn't
  // ready, such as pending.
  expect(adaptWebSocketState({ ...state, chat_channel: 'open' })).toMatchObject({ success: false });
});

// The first text is one character over the limit of 24; the others are short enough and fail for
// an address sign, a link, a run of digits or markup.
test.each(['字'.repeat(25), 'a@b', '见 https://x', '电话13800000001', '<b>'])('%s is no topic', (text) =>
  expect(normalizeConversationTopic(text)).toBeNull(),
);

test('a repeated search updates its entry, and the last hundred searches are kept', () => {
  // Of s0 to s119 the last hundred are s20 to s119, which puts s50 at index 30.
  const search_logs = Array.from({ length: 120 }, (_, index) => ({ search_id: `s${index}`, query: 'q' }));
  const search_result = {
    search_id: 's50',
    result_count: 600,
    candidate_count: -1,
    candidate_names: ['甲', ''],
  };
  const logs = adaptSearchLogs({ search_logs, payload: { search_result } });
  expect(logs).toHaveLength(100);
  // The update keeps its place in the list. The count of 600 is capped at 500, the invalid -1
  // gives way to the one name that isn't empty, and the earlier query isn't carried over.
  expect(logs[30]).toMatchObject({ search_id: 's50', result_count: 500, candidate_count: 1, query: '' });
});
