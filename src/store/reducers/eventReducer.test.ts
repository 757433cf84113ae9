/*
 * Checks how the reducer of events and clubs deals with changes and with answers that come late.
 * The state has room for one club and one picture event, so many cases first open a record and
 * then send an answer that does or doesn't belong to it. The last table follows a change one step
 * further, from `eventChange` in the state to the rows of a list.
 */
import { answered, failed, stateAfter } from '../../../test/results';
import * as actions from '../actions/eventActions';
import type { EventBody, EventListRecord } from '../records/event';
import type { PlainAction, RequestAction } from '../request';
import { eventReducer, heldClub } from './eventReducer';
import { withEventChange } from './eventRows';

/**
 * Gives a request followed by its answer. The request can't be left out, because it stores the id
 * with which the reducer compares the answer.
 */
const loaded = (ask: RequestAction<object>, answer: object) => [ask, answered(ask, answer)];
/**
 * The record has no id of its own, so the tests also show that the club is recognised by the id in
 * the request.
 */
const club = loaded(actions.fetchGroupDetail(1), { member: false, host_application_pending: false });

// Joining negates the `isMember` that was sent, so false becomes `member: true`. The application
// for host sets its flag whatever the answer contains, while the notice is merged from the answer.
test.each([
  { change: actions.joinLeaveGroup(false, 1), answer: {}, result: { member: true } },
  { change: actions.applyGroupHost(1, []), answer: {}, result: { host_application_pending: true } },
  {
    change: actions.composeGroupNotice(1, '周六见'),
    answer: { last_broadcasted_message: '周六见' },
    result: { last_broadcasted_message: '周六见' },
  },
])('$change.type changes the open club', ({ change, answer, result }) => {
  const state = stateAfter(eventReducer, ...club, change, answered(change, answer));
  expect(state).toMatchObject({ groupDetail: result, memberLoading: false });
});

// Closing the club removes the record but leaves the requested id at 1. The ids still match, so it
// is the check for a held record that keeps a partial club out of the state.
test('a late answer about a club that was closed creates no record', () => {
  const late = answered(actions.joinLeaveGroup(false, 1), {});
  expect(stateAfter(eventReducer, ...club, actions.deleteGroupDetail(), late).groupDetail).toBeUndefined();
});

// Club 2 is requested while the answers for club 1 are still due, and event 8 while event 7 is.
// Everything that arrives for 1 and 7 must leave the open records alone.
test('answers about one club or event don’t change another one that was opened later', () => {
  const [first, second] = [actions.fetchGroupDetail(1), actions.fetchGroupDetail(2)];
  const join = actions.joinLeaveGroup(false, 1);
  const state = stateAfter(
    eventReducer,
    ...[first, join, second, answered(second, { name: '二', member: false })],
    ...[answered(first, { name: '一' }), answered(join, {}), answered(actions.applyGroupHost(1, []), {})],
    ...loaded(actions.fetchImageEventDetail(8), { data: { id: 8, status: 'recruiting' } }),
    answered(actions.fetchImageEventDetail(7), { data: { id: 7 } }),
    ...[actions.changeEventStatus(7), actions.addEventAnswers(7, [])],
  );
  // The text '2' finds the club requested with the number 2, because ids are compared as strings.
  expect(heldClub('2')({ Event: state })).toEqual({ name: '二', member: false });
  expect(heldClub(1)({ Event: state })).toBeUndefined();
  // The answer about joining club 1 still ends the loading sign, although it changes no club.
  expect(state).toMatchObject({ memberLoading: false, detail: { id: 8, status: 'recruiting' } });
});

test.each([
  { name: 'club', ask: actions.fetchGroupDetail(1), error: 'groupDetailError', answer: { id: 1 } },
  {
    name: 'picture event',
    ask: actions.fetchImageEventDetail(1),
    error: 'detailError',
    answer: { data: { id: 1 } },
  },
] as const)('a good retry clears the failure of the $name', ({ ask, error, answer }) => {
  // The request must precede the failure, or the failure would be ignored as one for another id.
  const broken = stateAfter(eventReducer, ask, failed(ask));
  expect(broken[error]).toBeInstanceOf(Error);
  const retried = eventReducer(broken, ask);
  // The retry clears the error before any answer arrives. The club resets it to null and the event
  // to undefined, so `?? null` makes both comparable.
  expect(retried[error] ?? null).toBeNull();
  expect(eventReducer(retried, answered(ask, answer))[error] ?? null).toBeNull();
});

test('after paying for a picture event, the member is registered and the answers are kept', () => {
  const event = loaded(actions.fetchImageEventDetail(1), { data: { id: 1, status: 'recruiting' } });
  const answers = [{ title: '忌口', answer: '没有' }];
  const state = stateAfter(
    eventReducer,
    ...event,
    actions.addEventAnswers(1, answers),
    actions.changeEventStatus(1),
  );
  // Each action merges its own fields, so the payment doesn't drop `form_data`.
  expect(state.detail).toEqual({ id: 1, status: 'rsvped', status_formatted: '已经报名', form_data: answers });
});

/**
 * Has just the fields that the changes below touch, hence the cast.
 */
const row = { id: 7, title: '旧', registered_total: 3, rsvped: false, checkinable: true } as EventListRecord;
// The third value lists the fields that differ afterwards: null means that the row is gone, and an
// empty object that it is unchanged. A sign-up turns a total of 3 into 4, and quitting into 2.
test.each<[string, RequestAction<object> | PlainAction, Partial<EventListRecord> | null]>([
  ['who signs up', actions.registerEventUser(7), { rsvped: true, registered_total: 4 }],
  ['who brings a project', actions.registerEventIdea('7', 1), { rsvped: true, registered_total: 4 }],
  ['who has paid', actions.changeEventStatus(7), { rsvped: true, registered_total: 4 }],
  ['who thinks better of it', actions.quitEventRegistion(7), { rsvped: false, registered_total: 2 }],
  ['who checks in', actions.eventCheckIn(7, 'x'), { reviewable: true, checkinable: false }],
  ['a new title', actions.updateEvent(7, {} as EventBody), { title: '新' }],
  ['a deletion', actions.removeEvent(7), null],
  ['nothing of another event', actions.removeEvent(8), {}],
])('the lists show %s', (_, action, shown) => {
  // Only actions that carry a request get an answer. A local one, such as the one after paying,
  // goes to the reducer as it is.
  const done = 'payload' in action && action.payload && 'request' in action.payload;
  // Each answer has the new title, yet only the update may bring it into the row.
  const result = done ? answered(action as RequestAction, { data: { title: '新' } }) : action;
  const { eventChange } = stateAfter(eventReducer, result);
  expect(withEventChange([row], eventChange!)).toEqual(shown ? [{ ...row, ...shown }] : []);
});
