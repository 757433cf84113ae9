/*
 * Sets up the search for opportunities: it gives `SearchPage` the filters, the suggestions from
 * the store, the request and the look of a row. `SearchPage` calls the request with the query,
 * filter and page, and the request decides from these whether to keep to one list. Two refs hold
 * what must outlast a render without causing one: the city of the last request, and the function
 * that passes changed needs on to the rows.
 */
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { areas } from '../shell/commonUtils';
import type { ScreenProps } from '../shell/navigation';
import { useAppSelector } from '../shell/store';
import { fetchHomeNeeds } from '../store/actions/homeActions';
import type { JobDescriptionRecord, NeedListBody } from '../store/records/need';
import type { SearchFilter } from '../ui/search/filterChoices';
import { SearchHistoryManagerType } from '../ui/search/SearchHistoryManager';
import { SearchPage } from '../ui/search/SearchPage';
import { useChangedNeeds } from './changedNeeds';
import { NeedListItem } from './NeedListItem';

/** Searches opportunities by text, region, role and kind. */
export default function PositionSearch({ navigation, route }: ScreenProps<'PositionSearch'>) {
  const { type = 'all' } = route.params;
  const topSearch = useAppSelector(({ Home }) => Home.topSearch);
  const hotSearch = useAppSelector(({ Home }) => Home.hotSearch);
  // While the store has no options, both become empty lists, so the filters can already be drawn.
  // `type` is renamed because the route's `type` has that name here.
  const { role = [], type: directions = [] } = useAppSelector(({ Home }) => Home.jdOptions) ?? {};
  // The name 'city' has to match `filter.city`, which the request reads.
  const filters: SearchFilter[] = [
    { name: 'city', defaultTitle: '不限地域', options: areas },
    { name: 'role', title: '合伙角色', defaultTitle: '不限角色', options: role },
    { name: 'type', title: '加入方向', defaultTitle: '不限方向', options: directions },
  ];

  const city = useRef<string>(undefined);
  // While this is null, a reported change is dropped. The test passed below is always false,
  // unlike the `belongs` of the tab's lists.
  const update = useRef<(change: (rows: JobDescriptionRecord[]) => JobDescriptionRecord[]) => void>(null);
  useChangedNeeds(
    (change) => update.current?.(change),
    () => false,
  );
  const openMember = (userId: number) => navigation.navigate('HomeDetail', { userId });

  return (
    <SearchPage<NeedListBody>
      request={({ query, filter, paginate }) => {
        // A new search covers all lists. Only after choosing a city in it, and for further pages, does it keep
        // to this page's list.
        const cityChosen = !!filter.city && filter.city !== city.current;
        // Has to follow the comparison: set before it, the two would be equal and no city would
        // ever count as chosen.
        city.current = filter.city;
        // With `type` 'hiring', page 1 without a city sends no list. Page 1 right after choosing a
        // city sends 'hiring', but page 1 with that same city again sends none. Page 2 sends
        // 'hiring' in each case.
        const select = paginate.page > 1 || cityChosen ? type : undefined;
        return fetchHomeNeeds({ query, select, filter, paginate });
      }}
      filters={filters}
      historyKind={SearchHistoryManagerType.home}
      topSearch={topSearch}
      hotSearch={hotSearch}
      onBack={() => navigation.goBack()}
      unit="条相关需求"
      noMoreTitle="- 已显示全部需求 -"
      updateRef={update}
      renderRow={(need) => (
        <View style={styles.row}>
          <NeedListItem
            cardMode
            noButton
            isAllList
            itemData={need}
            navigation={navigation}
            onPress={() => navigation.navigate('PositionDetail', need)}
            onList={() => openMember(need.user_id)}
            onIdea={() => openMember(need.user_id)}
          />
        </View>
      )}
    />
  );
}

const styles = StyleSheet.create({ row: { paddingTop: 12 } });
