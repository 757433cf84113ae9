/*
 * Searches friends by name as the member types and lists them with ways to open or remove one.
 * Typing restarts a timer, and submitting uses the same path with no wait. When the timer fires,
 * it stores the name and calls refresh, whose fetch reads that name. Leaving the page stops the
 * timer and clears the results in the store.
 */
import { useEffect, useRef, useState } from 'react';
import { type FlatList, StyleSheet, Text, View } from 'react-native';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import { cleanSearchData, fetchSearchList } from '../store/actions/connectionActions';
import type { UserRecord } from '../store/records/member';
import { withoutId } from '../store/slice';
import { palette, themeConstants } from '../theme';
import { RefreshList } from '../ui/lists/RefreshList';
import { usePagedList } from '../ui/lists/usePagedList';
import { Spinner } from '../ui/Spinner';
import { SearchNavigationBar } from '../ui/search/SearchNavigationBar';
import { FriendListItem } from './FriendListItem';
import { confirmRemoval } from './friends';

/** The search starts after this many milliseconds without typing. */
const REST = 2000;

/** Finds friends by name. */
export default function ConnectionSearch({ navigation }: ScreenProps<'ConnectionSearch'>) {
  const send = useSend();
  const [text, setText] = useState('');
  // The name being searched for, which lags behind the text in the field. As a ref it is up to
  // date for the fetch at once, whereas state would only change with the next render.
  const name = useRef('');
  const rest = useRef<ReturnType<typeof setTimeout>>(undefined);
  const list = useRef<FlatList<UserRecord>>(null);
  const { data, loaded, refreshing, refresh, update, listProps } = usePagedList(
    () => fetchSearchList({ name: name.current }),
    { enabled: false },
  );
  useEffect(
    () => () => {
      // Without this, a search could still start after the page is gone and after its results were
      // cleared.
      clearTimeout(rest.current);
      send(cleanSearchData());
    },
    [send],
  );

  // With "l" typed at 0 ms and "li" at 300 ms, the first timer is dropped and one search for "li"
  // starts at 2300 ms.
  function search(next: string, wait: number) {
    setText(next);
    clearTimeout(rest.current);
    list.current?.scrollToOffset({ offset: 0, animated: false });
    // Comes after clearTimeout, so emptying the field also cancels a waiting search.
    if (!next) return;
    rest.current = setTimeout(() => {
      // Must be set before refresh, which fetches with this name.
      name.current = next;
      refresh();
    }, wait);
  }

  return (
    <View style={styles.page}>
      <SearchNavigationBar
        currentQuery={text}
        onBack={() => navigation.goBack()}
        onChange={(next) => search(next, REST)}
        onSubmit={(next) => search(next, 0)}
      />
      <View style={styles.page}>
        <RefreshList
          {...listProps}
          loaded
          refreshControl={undefined}
          flatRef={list}
          noDataText={loaded ? '没有找到符合的好友' : undefined}
          ListHeaderComponent={<Text style={styles.count}>共找到{data.length}个和搜索有关的人</Text>}
          ListFooterComponent={<View />}
          renderItem={({ item }) => (
            <FriendListItem
              friend={item}
              onPress={() => navigation.navigate('FriendDetail', { userId: item.id })}
              onDelete={() => confirmRemoval(item, () => update((rows) => withoutId(rows, item.id)))}
            />
          )}
        />
        {refreshing ? (
          <View style={styles.searching}>
            <Spinner />
          </View>
        ) : null}
      </View>
    </View>
  );
}

/**
 * The spinner lies over the list, and pointerEvents lets touches through to the rows beneath.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  count: {
    paddingHorizontal: 15,
    paddingVertical: 10,
    fontSize: themeConstants.SMALLTITLE_FONT,
    lineHeight: 18,
    color: palette.caption,
  },
  searching: { position: 'absolute', top: 120, alignSelf: 'center', pointerEvents: 'none' },
});
