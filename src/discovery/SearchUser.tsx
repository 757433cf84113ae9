/*
 * Searches members by text and filters, and can turn into a search for investors. SearchPage does
 * the searching; this screen hands it the request, the filters and the way to draw a row, and
 * takes the suggested searches and the investor choices from the Home state. One counter decides
 * between the modes: zero means members, a higher number investors. A tapped row opens what it
 * leads to or, if the route brings a callback, hands the member to it and goes back.
 */
import { useEffect, useState } from 'react';
import skeleton from '../image/skeleton_rows_user.png';
import { areas, noSubIndustries } from '../shell/commonUtils';
import { passes } from '../shell/gate';
import type { ScreenProps } from '../shell/navigation';
import { useAppSelector, useSend } from '../shell/store';
import { cleanSearchData, fetchSearchList } from '../store/actions/homeActions';
import type { InvestorSearches } from '../store/records/home';
import { SEARCH_ORDERS } from '../store/searchOrders';
import { PartnerCard } from '../ui/cards/PartnerCard';
import type { SearchFilter } from '../ui/search/filterChoices';
import { SearchHistoryManagerType } from '../ui/search/SearchHistoryManager';
import { SearchPage } from '../ui/search/SearchPage';
import { openRow } from './openRow';

const filters: SearchFilter[] = [
  { name: 'city', defaultTitle: '不限地域', options: areas },
  { name: 'industry', defaultTitle: '不限行业', options: noSubIndustries },
  {
    name: 'experience_category',
    defaultTitle: '不限经验',
    options: ['1年及以下', '1-3年', '3-5年', '5-10年', '10年及以上'],
  },
  { name: 'sort', defaultTitle: '综合排名', options: SEARCH_ORDERS },
];

/** Leaves out filters for which the service offers no choices. */
const investorFilters = ({ fund = [], area = [], range = [] }: Partial<InvestorSearches>): SearchFilter[] =>
  [
    { name: 'fund', defaultTitle: '不限机构', options: fund },
    { name: 'area', defaultTitle: '不限领域', options: area },
    { name: 'range', defaultTitle: '不限可投', options: range },
  ].filter(({ options }) => options.length > 0);

/** Searches members by text and filters, or investors by what they invest in. */
export default function SearchUser({ navigation, route }: ScreenProps<'SearchUser'>) {
  const { filterMode, callBack } = route.params;
  const topSearch = useAppSelector(({ Home }) => Home.topSearch);
  const hotSearch = useAppSelector(({ Home }) => Home.hotSearch);
  // While the store holds no investor choices, the empty object yields three empty lists. No
  // filter is left then, and onInvestor stays undefined. With only fund: ['A'] one filter remains,
  // which is enough to offer the search.
  const forInvestors = investorFilters(useAppSelector(({ Home }) => Home.investorSearchs) ?? {});
  /** Counts how often the search for investors was opened. As the page's `key` it starts each one afresh. */
  const [investor, setInvestor] = useState(0);

  const send = useSend();
  // The effect does nothing on mount; its cleanup clears the search data in the store when the
  // screen goes. A new key remounts SearchPage alone, so switching to investors does not run it.
  useEffect(() => () => void send(cleanSearchData()), [send]);

  return (
    <SearchPage
      key={investor}
      request={(search) => fetchSearchList({ investor: investor ? true : undefined, ...search })}
      filters={investor ? forInvestors : filters}
      historyKind={SearchHistoryManagerType.home}
      startsWithResults={filterMode || investor > 0}
      findsWithoutText={investor ? 'always' : filterMode ? 'submitted' : undefined}
      topSearch={topSearch}
      hotSearch={hotSearch}
      onInvestor={forInvestors.length ? () => setInvestor(investor + 1) : undefined}
      onBack={() => navigation.goBack()}
      unit="个相关的合伙人"
      skeletonImage={skeleton}
      renderRow={(member, answer) => (
        <PartnerCard
          itemData={member}
          onPress={() => {
            const gate = { alert: answer?.alert };
            // openRow checks the gate itself. The callback path below does not go through openRow,
            // so it has to check the same gate before a member is handed over.
            if (!callBack) return openRow(member, navigation, gate);
            if (!passes(gate, navigation)) return;
            callBack(member.id, member.name);
            navigation.goBack();
          }}
        />
      )}
    />
  );
}
