/*
 * Sets up the shared search page for projects. The route parameters choose the mode: filterSub
 * swaps the general filters for category, rank and city, and hiddenHot makes the page start with
 * results. Searches go out with the route's vertical, while the top and hot searches come from the
 * store. A pressed row opens its project only if the alert in the answer lets the viewer pass.
 */
import { areas } from '../shell/commonUtils';
import { passes } from '../shell/gate';
import type { ScreenProps } from '../shell/navigation';
import { useAppSelector, useSend } from '../shell/store';
import { useOnce } from '../shell/useOnce';
import { fetchIdeaList, fetchSearchList } from '../store/actions/ideaActions';
import { PROJECT_RANKS, SEARCH_ORDERS } from '../store/searchOrders';
import { IdeaListItem } from '../ui/cards/IdeaListItem';
import type { SearchFilter } from '../ui/search/filterChoices';
import { SearchHistoryManagerType } from '../ui/search/SearchHistoryManager';
import { SearchPage } from '../ui/search/SearchPage';

/**
 * Shared by both sets of filters, so the choice of places is the same in either mode.
 */
const city: SearchFilter = { name: 'city', defaultTitle: '不限地域', options: areas };

const filters: SearchFilter[] = [
  city,
  {
    name: 'team_members',
    defaultTitle: '不限规模',
    options: ['1-3人', '3-10人', '10-20人', '20-50人', '50人以上'],
  },
  {
    name: 'investment',
    defaultTitle: '不限投入',
    options: ['10万以下', '10万-50万', '50-100万', '100-300万', '300-500万', '500万以上'],
  },
  { name: 'sort', defaultTitle: '综合排名', options: SEARCH_ORDERS },
];

/**
 * The rank shows the keys of PROJECT_RANKS and passes the same map as codes, so each label has its
 * code and a new rank needs a change in one place only.
 */
const categoryFilters = (categories: string[]): SearchFilter[] => [
  { name: 'sub_vertical', defaultTitle: '不限分类', options: categories },
  { name: 'rank', defaultTitle: '推荐优先', options: Object.keys(PROJECT_RANKS), codes: PROJECT_RANKS },
  city,
];

/** The same request as in the tab of projects, so that both share one cached answer. */
const firstProjects = {
  show_collection: true,
  collection_channel: 'partner',
  paginate: { page: 1, per: 10 },
} as const;

/** Searches projects by text and filters. */
export default function SearchIdea({ navigation, route }: ScreenProps<'SearchIdea'>) {
  // An empty filterSub still counts as given: the category filters appear, without categories to
  // choose from, and the search runs at once.
  const { hiddenHot, filterSub, vertical, query } = route.params;
  const topSearch = useAppSelector(({ Idea }) => Idea.topSearch);
  const hotSearch = useAppSelector(({ Idea }) => Idea.hotSearch);
  const send = useSend();
  // The hot searches come with the list of projects. A member who comes from the first tab may not have loaded
  // it.
  useOnce(() => {
    // A missing list and an empty one both trigger the request. Its result isn't read here, as the
    // selectors above pick up what reaches the store.
    if (!hotSearch?.length) send(fetchIdeaList(firstProjects));
  });
  // Empty search text is passed on as undefined, so a search by filters alone carries no blank
  // query.
  return (
    <SearchPage
      request={(search) => fetchSearchList({ ...search, query: search.query || undefined }, vertical)}
      filters={filterSub ? categoryFilters(filterSub) : filters}
      historyKind={SearchHistoryManagerType.idea}
      text={query}
      startsWithResults={hiddenHot}
      searchesAtOnce={hiddenHot || !!filterSub}
      topSearch={topSearch}
      hotSearch={hotSearch}
      onBack={() => navigation.goBack()}
      unit="个相关的项目"
      renderRow={(idea, answer) => (
        <IdeaListItem
          itemData={idea}
          showComments
          onPress={() => {
            // Uses the alert from the answer that the row belongs to, checked at the moment of the
            // press.
            if (passes({ alert: answer?.alert }, navigation)) {
              navigation.navigate('IdeaDetail', { ideaId: idea.id });
            }
          }}
        />
      )}
    />
  );
}
