/*
 * Shows a paged list of listings kept in the Recruit part of the store and fetched ten at a time.
 * The same action, add, opens the compose screen from the header and from the empty list. Each row
 * gets its controls from useOwnListing, and a tap opens the detail page.
 */
import { StyleSheet } from 'react-native';
import nothing from '../image/own_listing_empty_holder.png';
import { type ScreenProps, useHeader } from '../shell/navigation';
import { useLastChange } from '../shell/useLastChange';
import { fetchMyRecruitList } from '../store/actions/recruitActions';
import { ownListings } from '../store/reducers/recruitReducer';
import { RecruitListItem } from '../ui/cards/RecruitListItem';
import { useOwnListing } from '../ui/cards/useOwnListing';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { RefreshList } from '../ui/lists/RefreshList';
import { useStoredList } from '../ui/lists/useStoredList';
import { Separator } from '../ui/Separator';

/** The member's own quick-recruit listings. */
export default function MyRecruit({ navigation, route }: ScreenProps<'MyRecruit'>) {
  const { listProps, refresh } = useStoredList('Recruit', ownListings, (page) =>
    fetchMyRecruitList({ paginate: { page, per: 10 } }),
  );
  // Ties refresh to Profile.publications, so a change of that value elsewhere in the app can renew
  // this list.
  useLastChange(({ Profile }) => Profile.publications, refresh);
  const controls = useOwnListing(navigation);
  const add = () => navigation.navigate('ComposeRecruit', { isFromList: true });
  useHeader({ button: { title: '+新增入驻', onPress: add } });

  // The undefined refreshControl must stay after the spread, or one inside listProps would win.
  // The route's callBack is handed on to the detail page.
  return (
    <RefreshList
      {...listProps}
      refreshControl={undefined}
      renderItem={({ item }) => (
        <RecruitListItem
          isMine
          itemData={item}
          {...controls(item)}
          onPress={() =>
            navigation.navigate('RecruitDetail', { recruitId: item.id, callBack: route.params.callBack })
          }
        />
      )}
      ItemSeparatorComponent={Separator}
      noMoreTitle="- 已显示全部 -"
      emptyImage={nothing}
      emptyButton={<SubmitButton title="申请入驻" style={styles.add} onPress={add} />}
    />
  );
}

const styles = StyleSheet.create({ add: { marginTop: 20 } });
