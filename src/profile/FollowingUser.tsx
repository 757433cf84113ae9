/*
 * Shows two tabs of followed entries, members and projects, both driven by one hook. `useFollowed`
 * loads the pages, and a `Source` tells it how to request, unfollow and look up an entry of its
 * kind. A row leaves the list in two ways: after a confirmed unfollow here, or when the page
 * regains focus and the store says that the entry opened last is no longer followed. Each tab
 * calls the hook itself, so list and remembered id are separate.
 */
import { useEffect, useRef, useState } from 'react';
import noIdeas from '../image/followingIdeas_empty_holder.png';
import nobody from '../image/followingUser_empty_holder.png';
import { confirm } from '../platform/dialogs';
import type { Navigation, ScreenProps } from '../shell/navigation';
import { store, useSend } from '../shell/store';
import {
  fetchFollowingIdeas,
  fetchFollowingList,
  unfollowIdea,
  unfollowUser,
} from '../store/actions/profileActions';
import type { ListBody, PageQuery, RequestAction } from '../store/request';
import type { RootState } from '../store/rootReducer';
import { patchById, withoutId } from '../store/slice';
import { TabPages } from '../ui/bars/TabPages';
import { UnderlineTabBar } from '../ui/bars/UnderlineTabBar';
import { UserListItem } from '../ui/cards/UserListItem';
import { RefreshList } from '../ui/lists/RefreshList';
import { usePagedList } from '../ui/lists/usePagedList';
import { FollowedIdeaRow } from './FollowedIdeaRow';
import { evenRows, memberRows, rowStyles } from './memberRows';

const END = '- 已显示全部关注 -';

/** The members and projects that the member follows. */
export default function FollowingUser({ navigation }: ScreenProps<'FollowingUser'>) {
  const [tab, setTab] = useState(0);
  return (
    <TabPages
      tabs={['关注的人', '关注的项目']}
      page={tab}
      onChange={setTab}
      renderTabBar={(params) => <UnderlineTabBar tabbarParams={params} currentTab={tab} />}
    >
      <Members navigation={navigation} />
      <Ideas navigation={navigation} />
    </TabPages>
  );
}

/**
 * The least that the shared hook needs of a row: `id` to find it and `loading` to mark it.
 */
interface Followed {
  id: number;
  /** True while the entry is being unfollowed. */
  loading?: boolean;
}

/**
 * What differs between the two kinds of entries. The hook handles the rest alike for both.
 */
interface Source<Row extends Followed> {
  request: (query: PageQuery) => RequestAction<ListBody<Row>>;
  unfollow: (id: number) => RequestAction;
  /** Returns whether the entry is still followed, as far as the store knows. */
  isFollowed: (state: RootState, id: number) => boolean | undefined;
}

function useFollowed<Row extends Followed>(source: Source<Row>, navigation: Navigation) {
  const send = useSend();
  const { listProps, update } = usePagedList((page) => source.request({ paginate: { page, per: 15 } }));
  // A ref, since a new value needs no rendering and the focus listener can read the latest id
  // without being registered again. The id stays after a focus, so it is checked again on the next
  // one until another row is opened.
  const opened = useRef<number>(undefined);

  // The member may have unfollowed the entry on its own page.
  useEffect(
    () =>
      navigation.addListener('focus', () => {
        const id = opened.current;
        // Compares with `false` because `undefined` means that the store has no details of the
        // entry. If entry 7 was opened and its status is now `false`, row 7 goes; if its details
        // were never stored, the row stays.
        if (id !== undefined && source.isFollowed(store.getState(), id) === false) {
          update((rows) => withoutId(rows, id));
        }
      }),
    [navigation, source, update],
  );

  async function unfollow(id: number) {
    // Changes the one row with this id. The cast is needed because TypeScript can't tell that
    // `loading` fits every possible `Row`.
    const mark = (loading: boolean) => update((rows) => patchById(rows, id, { loading } as Partial<Row>));
    mark(true);
    // The row stays in the list, marked, until the service has answered. An error takes the mark
    // off again; success removes the row, so its mark needs no reset.
    const { error } = await send(source.unfollow(id));
    if (error) mark(false);
    else update((rows) => withoutId(rows, id));
  }
  return {
    listProps: { ...listProps, refreshControl: undefined, noMoreTitle: END },
    // Must be called when a row is opened, or the check on focus has no id to look for.
    remember: (id: number) => {
      opened.current = id;
    },
    ask: (id: number) => confirm('确认不再关注？', '确认', () => unfollow(id)),
  };
}

/**
 * Built once, outside the components, because the hook's effect depends on `source`. An object
 * made during rendering would be new each time and would register the focus listener again.
 */
const members = {
  request: fetchFollowingList,
  unfollow: unfollowUser,
  isFollowed: ({ Home }: RootState, id: number) =>
    Home.detailList.find((member) => member.id === id)?.star_status,
};

const ideas = {
  request: fetchFollowingIdeas,
  unfollow: unfollowIdea,
  // The id sits inside `detail`, which may be absent; such an item matches nothing.
  isFollowed: ({ Idea }: RootState, id: number) =>
    Idea.detailList.find(({ detail }) => detail?.id === id)?.follow_status,
};

function Members({ navigation }: { navigation: Navigation }) {
  const { listProps, remember, ask } = useFollowed(members, navigation);
  return (
    <RefreshList
      {...listProps}
      {...memberRows}
      emptyImage={nobody}
      renderItem={({ item }) => (
        <UserListItem
          itemData={item}
          containerStyle={rowStyles.member}
          showAccAt
          hasRight
          isButton
          onPress={() => {
            remember(item.id);
            navigation.navigate('HomeDetail', { userId: item.id, isVip: item.is_vip });
          }}
          onUnfollow={() => ask(item.id)}
        />
      )}
    />
  );
}

const ideaRows = evenRows(110);

function Ideas({ navigation }: { navigation: Navigation }) {
  const { listProps, remember, ask } = useFollowed(ideas, navigation);
  return (
    <RefreshList
      {...listProps}
      {...ideaRows}
      emptyImage={noIdeas}
      renderItem={({ item }) => (
        <FollowedIdeaRow
          idea={item}
          onPress={() => {
            remember(item.id);
            navigation.navigate('IdeaDetail', { ideaId: item.id });
          }}
          onUnfollow={() => ask(item.id)}
        />
      )}
    />
  );
}
