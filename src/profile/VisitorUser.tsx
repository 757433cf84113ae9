/*
 * Shows members as paged lists: one list loaded from the address in the route's adaptor, or,
 * without an address, two tabs with visitors and visited members. Both forms render the same list
 * component, which is given its request as a prop. An answer about visitors may carry an action,
 * which travels up into the page's state and down again into the footer and empty height of both
 * tabs. The list that reports the action also stops paging because of it, while the list of
 * visited members pages on.
 */
import { useState } from 'react';
import nobody from '../image/visitor_empty_holder.png';
import { type Navigation, type ScreenProps, useHeader } from '../shell/navigation';
import { fetchViewedList, fetchVisitorList, fetchVisitorsAt } from '../store/actions/profileActions';
import type { VisitorListBody } from '../store/records/profile';
import type { PageQuery, RequestAction } from '../store/request';
import { TabPages } from '../ui/bars/TabPages';
import { UnderlineTabBar } from '../ui/bars/UnderlineTabBar';
import { UserListItem } from '../ui/cards/UserListItem';
import { RefreshList } from '../ui/lists/RefreshList';
import { usePagedList } from '../ui/lists/usePagedList';
import { useMembershipStart } from '../ui/useMembershipStart';
import { emptyHeightWith, footerOf, type ListAction } from './ListActionFooter';
import { memberRows, rowStyles } from './memberRows';

/** The member's visitors and the members visited, or the readers of a business plan. */
export default function VisitorUser({ navigation, route }: ScreenProps<'VisitorUser'>) {
  const { title, url, noMoreTitle, isPushTo } = route.params.adaptor;
  const [tab, setTab] = useState(0);
  /** Sent with the visitors, and shown below both lists. */
  const [action, setAction] = useState<ListAction>();
  useHeader({ title });
  // Spread into each list, so that both tabs react to the same action, whichever answer brought
  // it.
  const list = { navigation, isPushTo, action };

  if (url) {
    return (
      <Members
        {...list}
        request={(query) => fetchVisitorsAt(url, query)}
        noMoreTitle={noMoreTitle}
        onAction={setAction}
      />
    );
  }
  return (
    <TabPages
      tabs={['谁看过我', '我看过谁']}
      page={tab}
      onChange={setTab}
      renderTabBar={(params) => <UnderlineTabBar tabbarParams={params} currentTab={tab} />}
    >
      <Members
        {...list}
        request={fetchVisitorList}
        noMoreTitle={noMoreTitle ?? '- 已显示全部访客 -'}
        onAction={setAction}
      />
      <Members {...list} request={fetchViewedList} noMoreTitle="- 已显示全部 -" />
    </TabPages>
  );
}

interface MembersProps {
  request: (query: PageQuery) => RequestAction<VisitorListBody>;
  navigation: Navigation;
  /**
   * When set, a row opens its member with push, which adds another page to the stack; otherwise
   * with navigate.
   */
  isPushTo?: boolean;
  noMoreTitle?: string;
  action?: ListAction;
  /** Needed for lists that the service may end early. */
  onAction?: (action?: ListAction) => void;
}

function Members({ request, navigation, isPushTo, noMoreTitle, action, onAction }: MembersProps) {
  // Pages hold 15 entries. The request is a prop, so paging works the same for all three sources.
  const { listProps, refresh } = usePagedList((page) => request({ paginate: { page, per: 15 } }), {
    // An answer without an action passes undefined on and so clears the action of an earlier
    // answer.
    onAnswer: (body) => onAction?.(body.action),
  });
  useMembershipStart(refresh);
  return (
    <RefreshList
      {...listProps}
      {...memberRows}
      noMore={listProps.noMore || (!!onAction && !!action)}
      refreshControl={undefined}
      emptyImage={nobody}
      emptyContainerHeight={emptyHeightWith(action)}
      noMoreTitle={noMoreTitle}
      ListFooterComponent={footerOf(action, navigation)}
      renderItem={({ item }) => (
        <UserListItem
          itemData={item}
          containerStyle={rowStyles.member}
          hasRight
          onPress={() =>
            (isPushTo ? navigation.push : navigation.navigate)('HomeDetail', {
              userId: item.id,
              isVip: item.is_vip,
            })
          }
        />
      )}
    />
  );
}
