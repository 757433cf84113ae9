/*
 * Checks how a stored conversation is read and how local messages are merged into it. One richly
 * filled conversation is first read as it stands; the refusal cases then alter one path of it
 * through `changed` and expect an exact reason code. Since the unaltered conversation is accepted,
 * the code shows which check the altered value runs into. The merge is tested apart, with bare
 * message objects.
 */
import {
  binding,
  changed,
  conversation,
  message,
  OTHER_RUN,
  projection,
  RUN,
  storedProgress,
  VISIT,
} from '../../test/agent';
import type { VenueVisitRecord } from '../store/records/groupAgent';
import { mergeHistory, normalizeConversation, normalizeMessage } from './conversation';
import type { GroupAgentMessage } from './types';

/**
 * The conversation and episode ids come from the binding, because the reader drops a message that
 * names other ones.
 */
const PLACE = {
  conversation_id: binding().conversation_id,
  space_id: 'community_cafe',
  memory_scope_id: 'community_cafe_mode_cafe',
  episode_id: binding().episode_id,
} as const;
const greeting = message({
  message_id: 'greeting',
  text: '早上好',
  result_kind: 'greeting',
  visit_id: VISIT,
  host_agent_id: 'community_barista',
  ...PLACE,
});
const visit: VenueVisitRecord = {
  visit_id: VISIT,
  state: 'final',
  run_id: RUN,
  episode_id: PLACE.episode_id,
  host_agent_id: 'community_barista',
  effective_mode: 'day',
  expires_at: '2026-03-01T09:01:00Z',
  last_seq: 1,
  result_kind: 'greeting',
  assistant_message_id: 'greeting',
  greeting,
  execution_binding: binding(RUN),
};
/**
 * The invitation, the active run and the progress entry share the run of the second message. The
 * progress entry depends on that message: history of a run that no message names is refused.
 */
const whole = conversation({
  messages: [greeting, message({ message_id: 'reply', run_id: OTHER_RUN })],
  venue_visit: visit,
  last_invite: {
    run_id: OTHER_RUN,
    execution_binding: binding(OTHER_RUN),
    recommendation_projection: projection(undefined, {
      run_id: OTHER_RUN,
      execution_binding: binding(OTHER_RUN),
    }),
  },
  active_runs: [
    {
      execution_binding: binding(OTHER_RUN),
      status: 'running',
      last_seq: 2,
      latest_progress: storedProgress(),
    },
  ],
  progress_history: [{ ...storedProgress(), run_id: OTHER_RUN }],
  prior_candidate_ids: [12, '34'],
});

test('a conversation with all possible parts is read', () => {
  expect(normalizeConversation(whole)).toMatchObject({
    success: true,
    value: {
      messages: [{ id: 'greeting' }, { id: 'reply', runId: OTHER_RUN }],
      venueVisit: { visitId: VISIT, status: 'final', text: '早上好' },
      activeRuns: [{ runId: OTHER_RUN, lastSeq: 2, inputKind: 'user_message' }],
      activityEvents: [{ runId: OTHER_RUN, seq: 2 }],
      projectionResult: { success: true, value: { run_id: OTHER_RUN } },
      priorCandidateIds: ['12', '34'],
    },
  });
});

// Five active runs are one more than the limit of four. With last_seq 1 the stored progress, whose
// seq is 2, would be ahead of its run.
test.each<[string, unknown, string]>([
  ['episode_id', ' ', 'missing_conversation_identity'],
  ['execution_binding.run_id', RUN, 'run_binding_conflict'],
  ['messages.1.execution_binding', undefined, 'run_binding_conflict'],
  ['memory_scope_id', 'community_cafe_host', 'invalid_conversation_scope'],
  ['venue_visit.execution_binding', binding(OTHER_RUN), 'run_binding_conflict'],
  ['venue_visit.visit_id', 'here', 'invalid_venue_visit'],
  ['venue_visit.effective_mode', 'night', 'invalid_venue_binding'],
  ['venue_visit.greeting.visit_id', 'venue_1', 'invalid_venue_greeting'],
  ['last_invite.run_id', RUN, 'run_binding_conflict'],
  ['active_runs.0.status', 'completed', 'run_binding_conflict'],
  ['active_runs.0.last_seq', 1, 'invalid_latest_progress'],
  ['active_runs', Array(5).fill({}), 'run_binding_conflict'],
  ['progress_history.0.run_id', 'unknown', 'invalid_progress_history'],
  ['progress_history.0.phase', 'composing', 'invalid_progress_history'],
])('%s = %j refuses the conversation', (path, value, safeReason) => {
  expect(normalizeConversation(changed(whole, path, value))).toEqual({ success: false, safeReason });
});

test('foreign messages and unreadable candidates don’t affect the rest', () => {
  const elsewhere = changed(whole, 'messages.1.episode_id', 'last year');
  const broken = changed(elsewhere, 'last_invite.recommendation_projection.candidate_count', 9);
  // The progress history has to go as well: its run was named only by the message that is now
  // filtered out, so keeping it would refuse the conversation.
  expect(normalizeConversation(changed(broken, 'progress_history', undefined))).toMatchObject({
    success: true,
    value: { messages: [{ id: 'greeting' }], projectionResult: { success: false } },
  });
  // Without a binding the default memory scope is expected, which the café scope of this
  // conversation doesn't match.
  expect(normalizeConversation(changed(broken, 'execution_binding', undefined))).toMatchObject({
    safeReason: 'invalid_conversation_scope',
  });
  expect(normalizeMessage({ ...greeting, role: 'user' })).toBeNull();
});

test('messages that the service doesn’t know yet stay at the end', () => {
  const own = { role: 'user', clientMessageId: 'c1', status: 'sending', text: '你好' } as GroupAgentMessage;
  // Here c1 gives way to the service's copy, c2 stays but no longer counts as sending, the
  // confirmed reply of run `old` is dropped, and the greeting of episode `e` is kept.
  const local = [
    own,
    { ...own, clientMessageId: 'c2' },
    { role: 'assistant', runId: 'old', status: 'confirmed' },
    { role: 'assistant', runId: 'new', status: 'confirmed', resultKind: 'greeting', episodeId: 'e' },
  ] as GroupAgentMessage[];
  const known = { ...own, status: 'confirmed', text: '您好' } as GroupAgentMessage;
  expect(mergeHistory([known], local, 'e')).toMatchObject([
    { clientMessageId: 'c1', text: '您好' },
    { clientMessageId: 'c2', status: 'unconfirmed' },
    { runId: 'new' },
  ]);
});
