/*
 * Runs `useComments` with the real store and actions, and replaces only the HTTP adapter. `show`
 * mounts the hook and waits for its first page, after which the tests call its functions as a page
 * would. The `refused` flag switches the connection off and on between steps, to follow a draft or
 * a row through a failure and a second try.
 */
import { act, renderHook, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { dialogs } from '../../platform/dialogs';
import { http } from '../../shell/http';
import type { CommentPage } from '../../shell/routeParams';
import { store } from '../../shell/store';
import {
  composeIdeaComment,
  fetchIdeaComment,
  removeIdeaComment,
  replyIdeaComment,
} from '../../store/actions/ideaActions';
import type { CommentRecord } from '../../store/records/moment';
import { useComments } from './useComments';

const first = { id: 1, name: '谭勇', comment: '多少钱？' } as CommentRecord;
/**
 * Read anew at each request, so a test can change it while the hook is mounted.
 */
let refused: boolean;

beforeEach(() => {
  refused = false;
  http.defaults.adapter = async (config) => {
    if (refused) throw new Error('Network Error');
    // A request with a body is answered with a comment that has the text sent and the id 2. One
    // without a body gets the page with `first`.
    const written = config.data && { ...first, id: 2, comment: JSON.parse(config.data).comment };
    const data = written ? { data: written } : { data: [first], meta: { current_page: 1, total_pages: 1 } };
    return { data, status: 200, statusText: '', headers: {}, config };
  };
});

async function show() {
  const compose = jest.fn<void, [CommentPage]>();
  const { result } = renderHook(
    () =>
      useComments({
        page: (page) => fetchIdeaComment({ paginate: { page, per: 10 } }, 7),
        write: (comment) => composeIdeaComment({ comment }, 7),
        answer: (comment_id, comment) => replyIdeaComment(7, { comment_id, comment }),
        remove: (comment_id) => removeIdeaComment(7, { comment_id }),
        compose,
      }),
    { wrapper: ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider> },
  );
  const comments = () => result.current.listProps.data.map(({ comment }) => comment);
  // The tests start from one loaded row, so a later change of the list is due to their own calls.
  await waitFor(() => expect(comments()).toEqual(['多少钱？']));
  return { compose, comments, now: () => result.current };
}

test('a reply that couldn’t be sent is in its field again, and in no other', async () => {
  const { compose, comments, now } = await show();
  // Looks up the latest parameters at each use, because every opening passes new ones.
  const opened = () => compose.mock.lastCall?.[0];

  now().onReply(first);
  expect(opened()?.placeholderText).toBe('回复@谭勇:多少钱？(建议不要回复电话以防骚扰)');
  refused = true;
  // The spaces around the text show that a draft is restored exactly as typed.
  await act(async () => opened()?.comment(' 看数量 '));
  // A new comment and a reply to `first` have different keys, as the key ends in 0 for the one and
  // in the comment's id, 1, for the other.
  now().onComment();
  expect(opened()?.unsent).toBeUndefined();
  now().onReply(first);
  expect(opened()?.unsent).toBe(' 看数量 ');

  refused = false;
  // Mounts the hook a second time. The draft is still there because it is stored outside the hook.
  const afterSignIn = await show();
  afterSignIn.now().onReply(first);
  expect(afterSignIn.compose.mock.lastCall?.[0].unsent).toBe(' 看数量 ');
  // `opened` still refers to the first hook, whose last opening was the reply. Sending it now
  // succeeds, puts the new row first and removes the draft.
  await act(async () => opened()?.comment(' 看数量 '));
  await waitFor(() => expect(comments()).toEqual([' 看数量 ', '多少钱？']));
  now().onReply(first);
  expect(opened()?.unsent).toBeUndefined();
});

test('a comment is shown until the service has deleted it', async () => {
  const { comments, now } = await show();
  const remove = async () => {
    now().onDelete(first);
    // `onDelete` only asks, and the request starts with the last button of the newest dialog.
    const question = dialogs.get().at(-1);
    await act(async () => question?.kind === 'alert' && question.buttons.at(-1)?.onPress?.());
  };
  refused = true;
  await remove();
  expect(comments()).toHaveLength(1);
  refused = false;
  // The second attempt needs the first to be over, because `onDelete` returns at once while a
  // removal is running.
  await remove();
  await waitFor(() => expect(comments()).toEqual([]));
});
