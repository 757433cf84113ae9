/*
 * Shows members page by page, 15 to a page, and lets the service cut the list short. The `action`
 * that an answer carries is kept in state; from there it stops further loading, decides the height
 * of the empty view and supplies the footer with its button. A tap on a row opens that member's
 * page.
 */
import { useState } from 'react';
import nobody from '../image/followers_empty_holder.png';
import type { ScreenProps } from '../shell/navigation';
import { fetchFollowerList } from '../store/actions/profileActions';
import { UserListItem } from '../ui/cards/UserListItem';
import { RefreshList } from '../ui/lists/RefreshList';
import { usePagedList } from '../ui/lists/usePagedList';
import { emptyHeightWith, footerOf, type ListAction } from './ListActionFooter';
import { memberRows, rowStyles } from './memberRows';

/** The members who follow this member. */
export default function FollowerUser({ navigation }: ScreenProps<'FollowerUser'>) {
  const [action, setAction] = useState<ListAction>();
  const { listProps } = usePagedList((page) => fetchFollowerList({ paginate: { page, per: 15 } }), {
    // An answer without an action clears the earlier one, which leaves `listProps.noMore` alone to
    // decide about loading.
    onAnswer: (body) => setAction(body.action),
  });
  return (
    <RefreshList
      {...listProps}
      {...memberRows}
      noMore={listProps.noMore || !!action}
      refreshControl={undefined}
      emptyImage={nobody}
      emptyContainerHeight={emptyHeightWith(action)}
      noMoreTitle="- 已显示全部关注人 -"
      ListFooterComponent={footerOf(action, navigation)}
      renderItem={({ item }) => (
        <UserListItem
          itemData={item}
          containerStyle={rowStyles.member}
          showAccAt
          onPress={() => navigation.navigate('HomeDetail', { userId: item.id, isVip: item.is_vip })}
        />
      )}
    />
  );
}
