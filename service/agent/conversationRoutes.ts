/*
 * Serves the agent's conversations over HTTP: reading one, beginning a new episode, asking for the
 * state of a run and voting on passages of a reply. Reading and beginning go through a check of
 * the member's entry and mode, whereas runs are looked up by id in both modes. The handlers work
 * on the same conversation objects as the chat socket, so their changes are seen there at once.
 */
import { type Call, orNotFound, Refusal, type Routes, withBody } from '../route';
import { type Bucket, type Conversation, conversation } from './conversations';
import { cups } from './cups';
import { entryOf } from './entry';
import { episodeForm, voteForm } from './forms';

/**
 * The default also applies when `begin` passes an undefined mode: without one in the body or the
 * query, the result is `cafe_host`.
 */
function bucketOf({ query }: Call, mode = query.execution_mode ?? 'cafe_host'): Bucket {
  if (query.bucket === 'admin') return 'admin';
  if (mode !== 'cafe_host' && mode !== 'group_agent') {
    throw new Refusal(403, { error: 'execution_mode_forbidden' });
  }
  return mode;
}

function own(call: Call, mode?: string): Conversation {
  const me = call.member();
  if (entryOf(me) !== 'cafe_host') throw new Refusal(403, { error: 'android_surface_disabled' });
  return conversation(call.world, me, bucketOf(call, mode));
}

/** The conversation from before the venue had its two hosts. */
const EARLIER: Partial<Record<string, object[]>> = {
  'lin-zhixia': [
    { message_id: 'old_1', role: 'user', text: '苏州附近有没有做设备联网的人？' },
    {
      message_id: 'old_2',
      role: 'assistant',
      text: '有两位，都在园区。你更想找能写代码的，还是跑过工厂的？',
    },
    { message_id: 'old_3', role: 'user', text: '跑过工厂的，代码我们自己写。' },
    { message_id: 'old_4', role: 'assistant', text: '明白，我先把这个条件记下。' },
  ],
};

function read(call: Call) {
  // Answered before `own`, so these fixed messages can also be read by members whose entry isn't
  // the cafe host.
  if (call.query.history_scope === 'legacy') {
    const messages = EARLIER[call.member().slug] ?? [];
    return { data: { history_scope: 'legacy', read_only: true, actions: [], messages } };
  }
  const talk = own(call);
  // Must come before the record is made, as it may replace the episode whose id the app has to
  // send with its next message.
  talk.wake();
  const access = talk.bucket === 'cafe_host' ? cups(call.world, call.member()).record() : undefined;
  return { data: talk.record(call.query.visit_id, access) };
}

function begin(call: Call<{ execution_mode?: string }>) {
  const talk = own(call, call.body.execution_mode);
  // A new episode drops the runs, and a reply still in progress would then add its text to the
  // wrong episode.
  if (talk.busy) throw new Refusal(409, { error: 'execution_mode_busy' });
  talk.begin();
  const { id, episodeId } = talk;
  return { data: { conversation_id: id, episode_id: episodeId, execution_binding: talk.binding(null) } };
}

/**
 * Finds runs of the current episodes only, since `begin()` empties the map.
 */
const runOf = (call: Call) =>
  orNotFound(
    (['cafe_host', 'group_agent'] as const)
      .map((mode) => conversation(call.world, call.member(), mode).runs.get(call.params.id!))
      .find(Boolean),
    '回复',
  );

/** Stores a member's vote on a passage; without a score it is removed. */
function vote(call: Call, score: number | null) {
  const { reply } = runOf(call);
  const span = reply?.reaction_spans?.find(({ id }) => id === call.params.span);
  if (!reply || !span) throw new Refusal(404, { error: 'invalid_reaction' });
  const votes = { ...reply.reaction_votes };
  // Compared with null, so a score of 0 would be stored and not taken as a removal.
  if (score === null) delete votes[span.id];
  else votes[span.id] = score;
  reply.reaction_votes = votes;
  return { data: { reaction_votes: votes } };
}

export const conversationRoutes: Routes = {
  'GET /micro/group_agent/conversation': read,
  'POST /micro/group_agent/conversation/episodes': withBody(episodeForm, begin),
  'GET /micro/group_agent/runs/:id': (call) => ({ data: runOf(call).statusRecord() }),
  'PUT /micro/group_agent/runs/:id/reactions/:span': withBody(voteForm, (call) =>
    vote(call, call.body.score),
  ),
  'DELETE /micro/group_agent/runs/:id/reactions/:span': (call) => vote(call, null),
};
