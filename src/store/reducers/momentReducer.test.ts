/*
 * Checks what the moment reducer hands over to pages after a change, and when the gate before the
 * composer appears or goes away. Simulated answers to real actions are applied in order, so a
 * later answer can overwrite what an earlier one stored.
 */
import { answered, stateAfter } from '../../../test/results';
import * as actions from '../actions/momentActions';
import { momentReducer } from './momentReducer';

const gate = { title: '先认证', action: 'verify_page' };
const feed = (page: number) =>
  answered(actions.fetchMoments({ paginate: { page, per: 5 } }), {
    meta: { current_page: page, total_pages: 2, total_count: 8 },
    create_moment_alert: gate,
  });

test('only the latest change of each kind is stored', () => {
  // Both comments go into the same field, so after ids 1 and 2 only 2 is left.
  const comment = (id: number) => answered(actions.postComment('好', 1), { data: { id, moment_id: 1 } });
  const handed = stateAfter(
    momentReducer,
    comment(1),
    comment(2),
    answered(actions.upVoteMoment(1), { data: { id: 1, upvoters: 3 } }),
    answered(actions.deleteMoment(5), {}),
  );
  const empty = { newMoment: null, deletedComment: null };
  expect(handed).toMatchObject({
    ...empty,
    newComment: { id: 2 },
    updatedMoment: { upvoters: 3 },
    deletedMoment: { id: 5 },
  });
  expect(momentReducer(handed, actions.resetAllTmpVars())).toMatchObject({
    ...empty,
    newComment: null,
    updatedMoment: null,
    deletedMoment: null,
  });
});

// A deletion stores null itself, while a post copies the field from its answer. The answer here
// has no such field, so the gate becomes undefined and not null.
test.each([
  { name: 'the feed sets it on every page', change: [feed(2)], alert: gate },
  { name: 'a deletion lifts it', change: [feed(1), answered(actions.deleteMoment(5), {})], alert: null },
  {
    name: 'a post brings the next one',
    change: [feed(1), answered(actions.postMoment({ form_data: [] }), { data: { id: 1 } })],
    alert: undefined,
  },
])('the gate before the composer: $name', ({ change, alert }) => {
  expect(stateAfter(momentReducer, ...change).create_moment_alert).toEqual(alert);
});
