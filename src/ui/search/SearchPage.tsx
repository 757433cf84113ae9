/*
 * Puts the search bar above either the history panel or the filtered results, as `atHistory`
 * decides. The text, the timer, the choices and the requests live in `useSearch`; this component
 * passes its methods to the children and draws what it returns. Typing reaches `type`, which waits
 * before it searches, whereas the search key and the history and popular tags reach `submit`,
 * which doesn't wait.
 */
import { type ReactElement, type Ref, useImperativeHandle, useRef } from 'react';
import { type FlatList, Keyboard, StyleSheet, View } from 'react-native';
import nothingFound from '../../image/search_empty_holder.png';
import { HeaderShownContext } from '../../shell/navigation';
import type { ListBody } from '../../store/request';
import { RefreshList } from '../lists/RefreshList';
import type { RowOf } from '../lists/usePagedList';
import type { PictureSource } from '../pictureProps';
import { RowGap } from '../Separator';
import { FoundCount } from './FoundCount';
import { SearchFilters } from './SearchFilters';
import { SearchHistoryPanel } from './SearchHistoryPanel';
import { SearchNavigationBar } from './SearchNavigationBar';
import { type SearchOptions, useSearch } from './useSearch';

/**
 * Includes all of `SearchOptions`, so that the props can go to `useSearch` as they are.
 */
interface SearchPageProps<Body extends ListBody<unknown>> extends SearchOptions<Body> {
  onBack: () => void;
  /** Shown while the field is empty. */
  topSearch?: string;
  hotSearch?: readonly string[];
  /** Opens the search for investors. Without it there is no link. */
  onInvestor?: () => void;
  /** `answer` is the answer to page 1. */
  renderRow: (row: RowOf<Body>, answer?: Body) => ReactElement;
  /** The text after the number of results. */
  unit: string;
  noMoreTitle?: string;
  skeletonImage?: PictureSource;
  /** Receives the function that changes the loaded results. */
  updateRef?: Ref<(change: (rows: RowOf<Body>[]) => RowOf<Body>[]) => void>;
}

/** A search page with text field, history, filters and results. */
export function SearchPage<Body extends ListBody<unknown>>(props: SearchPageProps<Body>) {
  const { onInvestor, renderRow } = props;
  // Null while the history panel is shown, because the list isn't mounted then. Scrolling to the
  // top does nothing in that case.
  const list = useRef<FlatList>(null);
  const search = useSearch(props, () => list.current?.scrollToOffset({ offset: 0, animated: false }));
  const { text, atHistory, results, searching } = search;
  // The ref holds the function itself instead of an object with methods, so a parent with an
  // object ref calls `updateRef.current(change)`.
  useImperativeHandle(props.updateRef, () => results.update, [results.update]);

  // `refreshControl` comes after the spread list props so that it overrides theirs. `loaded` is
  // true as soon as there are rows, even during a new search; without rows it stays false until
  // neither the pause after typing nor a request is running. The choices survive a return to the
  // history, because the hook holds them and not the filters, which are unmounted.
  return (
    <View style={styles.page}>
      <SearchNavigationBar
        currentQuery={text}
        topSearch={props.topSearch}
        autoFocus={atHistory}
        onBack={props.onBack}
        onChange={search.type}
        onSubmit={search.submit}
      />
      {atHistory ? (
        <SearchHistoryPanel
          histories={search.histories}
          hotSearch={props.hotSearch}
          showInvestor={!!onInvestor}
          onInvestor={onInvestor}
          onSearch={search.submit}
          onDelete={search.deleteHistories}
          onDismiss={Keyboard.dismiss}
        />
      ) : (
        <SearchFilters filters={props.filters} choices={search.choices} text={text} onChoose={search.choose}>
          <HeaderShownContext value>
            <RefreshList
              {...results.listProps}
              refreshControl={undefined}
              loaded={results.data.length > 0 || !(searching || results.loading)}
              flatRef={list}
              renderItem={({ item }) => renderRow(item, results.first)}
              ItemSeparatorComponent={RowGap}
              ListHeaderComponent={
                <FoundCount searching={searching} count={results.meta?.total_count} unit={props.unit} />
              }
              noMoreTitle={props.noMoreTitle}
              emptyImage={nothingFound}
              skeletonImage={props.skeletonImage}
            />
          </HeaderShownContext>
        </SearchFilters>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
