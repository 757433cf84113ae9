import { act, renderHook, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { http } from '../../shell/http';
import { member } from '../../shell/member';
import { send, store } from '../../shell/store';
import { fetchFriendList, removeFriend } from '../../store/actions/connectionActions';
import { connectionLists } from '../../store/reducers/connectionReducer';
import type { Paginate } from '../../store/request';
import { useStoredList } from './useStoredList';

test('no friend is left out on the next page after one was removed', async () => {
  await member.enter({ token: 'T', id: '1', number: '1' });
  let friends = [1, 2, 3, 4, 5, 6, 7];
  http.defaults.adapter = async (config) => {
    const { page, per } = (config.params?.paginate ?? { page: 1, per: 1 }) as Paginate;
    const data = {
      data: friends.slice((page - 1) * per, page * per).map((id) => ({ id })),
      meta: { current_page: page, total_pages: Math.ceil(friends.length / per) },
    };
    return { data, status: 200, statusText: '', headers: {}, config };
  };
  const { result } = renderHook(
    () =>
      useStoredList('Connection', connectionLists.friends, (page) =>
        fetchFriendList({ paginate: { page, per: 2 } }),
      ),
    { wrapper: ({ children }) => <Provider store={store}>{children}</Provider> },
  );
  const shown = () => result.current.listProps.data.map(({ id }) => id);
  const loadMore = async (expected: number[]) => {
    act(() => result.current.listProps.onLoadMore());
    await waitFor(() => expect(shown()).toEqual(expected));
  };
  await waitFor(() => expect(shown()).toEqual([1, 2]));
  await loadMore([1, 2, 3, 4]);
  friends = friends.filter((id) => id !== 2);
  await act(async () => void (await send(removeFriend(2))));
  expect(shown()).toEqual([1, 3, 4]);
  await loadMore([1, 3, 4, 5]);
  await loadMore([1, 3, 4, 5, 6, 7]);
});
