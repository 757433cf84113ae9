/*
 * Plays actions through the reducer of connections and checks the state that comes out. The
 * helpers build requests and answers, and `stateAfter` runs them in the given order, so each test
 * reads as a sequence of events. The cases cover the differences between the paged lists, the
 * moves of a friend between lists, and the sum of unread messages.
 */
import { answered, failed, stateAfter } from '../../../test/results';
import * as actions from '../actions/connectionActions';
import { connectionReducer } from './connectionReducer';

const paginate = (page: number) => ({ paginate: { page, per: 10 } });
const friends = (page: number) => actions.fetchFriendList(paginate(page));
const received = (page: number) => actions.fetchReceivedIntrList(paginate(page));
const requests = (page: number) => actions.fetchPendingFriendList(paginate(page));
const rows = (...ids: number[]) => ids.map((id) => ({ id }));
const meta = (current_page: number, total_pages: number) => ({ current_page, total_pages, total_count: 0 });

describe('paged lists', () => {
  test('only lists without pull-to-refresh are emptied when their first page is requested', () => {
    const state = stateAfter(
      connectionReducer,
      answered(friends(1), { data: rows(1), meta: meta(1, 1) }),
      answered(received(1), { data: rows(2), meta: meta(1, 1) }),
      friends(1),
      received(1),
    );
    // Friends keep row 1 under the refresh sign, while the received introductions are emptied at
    // once and show their own loading sign.
    expect(state).toMatchObject({ list: rows(1), refreshing: true, loading: false });
    expect(state).toMatchObject({ receivedIntrList: [], receivedLoading: true });
  });

  // Both lists are asked for page 1, so only the page data in the answer differs. Friends end with
  // `>=`: 1 of 0 and 2 of 1 count as the end. Received introductions end with `=`, so of these
  // four cases only 1 of 1 ends them.
  test.each([
    { page: meta(1, 0), friendsEnd: true, receivedEnd: false },
    { page: meta(2, 1), friendsEnd: true, receivedEnd: false },
    { page: meta(1, 1), friendsEnd: true, receivedEnd: true },
    { page: meta(1, 2), friendsEnd: false, receivedEnd: false },
  ])('page $page.current_page of $page.total_pages', ({ page, friendsEnd, receivedEnd }) => {
    const state = stateAfter(
      connectionReducer,
      answered(friends(1), { data: [], meta: page }),
      answered(received(1), { data: [], meta: page }),
    );
    expect([state.noMore, state.receivedNoMore]).toEqual([friendsEnd, receivedEnd]);
  });

  test('a failed page keeps the rows and the page number', () => {
    const first = answered(received(1), { data: rows(1, 2), meta: meta(1, 3) });
    const state = stateAfter(connectionReducer, first, received(2), failed(received(2)));
    expect(state).toMatchObject({ receivedIntrList: rows(1, 2), receivedMeta: { current_page: 1 } });
    expect(state).toMatchObject({ receivedLoading: false, receivedError: expect.any(Error) });
    // The retry appends its rows without removing duplicates: 1, 2 and then 2, 3 give 1, 2, 2, 3.
    // It also clears the error of the failed attempt.
    const again = connectionReducer(state, answered(received(2), { data: rows(2, 3), meta: meta(2, 3) }));
    expect(again).toMatchObject({ receivedIntrList: rows(1, 2, 2, 3), receivedError: null });
  });
});

describe('friends', () => {
  // These two answers are shared by the tests below, so the reducer must copy rows instead of
  // changing them in place.
  const asked = answered(requests(1), { data: rows(5, 6), meta: meta(1, 1) });
  const listed = answered(friends(1), { data: rows(1), meta: meta(1, 1) });

  test.each([
    { how: 'here', accept: answered(actions.accpetNewFriend(5), {}) },
    { how: 'on the member’s page', accept: actions.accpetLocalFriend(5) },
  ])('a request accepted $how makes the first friend of the list', ({ accept }) => {
    const state = stateAfter(connectionReducer, asked, listed, accept);
    // The new friend is the row as it was before the request was marked, so it has no `state`
    // here.
    expect(state.list).toEqual(rows(5, 1));
    expect(state.pendingFriendList).toEqual([{ id: 5, state: 'friended' }, { id: 6 }]);
  });

  test('accepting a request that is no longer listed changes no list', () => {
    // Id 9 matches no request, so there is no row that could be put among the friends.
    const state = stateAfter(connectionReducer, asked, listed, answered(actions.accpetNewFriend(9), {}));
    expect(state).toMatchObject({ list: rows(1), pendingFriendList: rows(5, 6) });
  });

  test('a removed friend leaves the list and the search', () => {
    const found = answered(actions.fetchSearchList({ name: '林' }), { data: rows(1, 2) });
    const state = stateAfter(connectionReducer, listed, found, answered(actions.removeFriend(1), {}));
    expect(state).toMatchObject({ list: [], searchList: rows(2) });
  });
});

test('unread chats are added to the total of the server', () => {
  const counted = { total: 3, notifications: 1, introductions: 2 };
  // The order matters: the 2 chat messages must be in the state before the server's 3 arrive,
  // which makes 5. The counter that neither action mentions keeps its initial 0.
  const { unreadMessage } = stateAfter(
    connectionReducer,
    actions.updateUnreadMessage({ EMUnreadCount: 2 }),
    answered(actions.fetchUnreadMessageCount(), { data: counted }),
  );
  expect(unreadMessage).toEqual({ ...counted, total: 5, EMUnreadCount: 2, EMKefuUnreadCount: 0 });
});
