/*
 * Shows one club as a header above the list of its coming events. The club is read from the store,
 * and useClub turns the stored answer and the request state into what the list needs. Changes to
 * single events are sent back to the store as a changed copy of the club. A host also gets a
 * button that opens the form for an event.
 */
import { StyleSheet, View } from 'react-native';
import { getSkeletonImage } from '../../shell/commonUtils';
import type { ScreenProps } from '../../shell/navigation';
import { useAppSelector, useSend } from '../../shell/store';
import { fetchGroupDetail, updateGroupDetail } from '../../store/actions/eventActions';
import { heldClub } from '../../store/reducers/eventReducer';
import { themeConstants } from '../../theme';
import { BottomButton } from '../../ui/bars/BottomButton';
import { RefreshList } from '../../ui/lists/RefreshList';
import { RowLine } from '../../ui/Separator';
import { useOwnRecord } from '../../ui/useOwnRecord';
import { EventListItem } from '../EventListItem';
import { useEventRows } from '../useEventRows';
import { GroupDetailHeader } from './GroupDetailHeader';

/** One club, with its members and coming events. */
export default function GroupDetail({ navigation, route }: ScreenProps<'GroupDetail'>) {
  const { groupId, fromUserPage } = route.params;
  const { club, loaded, loading, error, load } = useClub(route.params, navigation);
  const send = useSend();
  const steps = useEventRows(
    navigation,
    (change) => {
      // Sends a new object and leaves the club from the store as it is. A club without
      // coming_events starts from an empty list, so a change can still be applied to it.
      if (club) send(updateGroupDetail({ ...club, coming_events: change(club.coming_events ?? []) }));
    },
    () => {
      // If the store holds another club by now, this page loads its own again when it comes to the front.
      if (club) load();
    },
  );
  return (
    <View style={styles.page}>
      <RefreshList
        data={club?.coming_events ?? []}
        loaded={loaded}
        loading={loading}
        noMore={!!club}
        error={error}
        onRetry={load}
        skeletonImage={getSkeletonImage('Idea')}
        showHeaderWhenNoData
        ListHeaderComponent={
          club ? (
            <GroupDetailHeader
              data={club}
              groupId={groupId}
              navigation={navigation}
              fromUserPage={fromUserPage}
            />
          ) : null
        }
        ItemSeparatorComponent={RowLine}
        noDataText="当前没有可报名的活动"
        emptyContainerHeight={100}
        renderItem={({ item }) => <EventListItem data={item} {...steps(item)} />}
      />
      {club?.host ? (
        <BottomButton title="发起活动" onPress={() => navigation.navigate('AddEditEvent')} />
      ) : null}
    </View>
  );
}

type Props = ScreenProps<'GroupDetail'>;

/**
 * Separates a usable club from a mere answer: the page gets a club only if the answer has a name.
 */
function useClub({ groupId, pid }: Props['route']['params'], navigation: Props['navigation']) {
  const send = useSend();
  const answer = useAppSelector(heldClub(groupId));
  const loading = useAppSelector(({ Event }) => Event.groupDetailLoading);
  const error = useAppSelector(({ Event }) => Event.groupDetailError);
  // An answer without a club counts as a failure.
  const club = answer?.name ? answer : undefined;
  // An error of the request takes precedence. Before the first answer, both parts are undefined,
  // so a page that has just opened has no failure yet.
  const failure = error ?? (answer && !club ? true : undefined);
  const load = () => void send(fetchGroupDetail(groupId, pid));
  // This gets the answer and not the club, so an answer without a name still counts as held.
  // Returning to the page then doesn't request it again, but a retry does.
  useOwnRecord(answer, load, navigation);
  // A club that is already there stays visible: during a reload, or after a failed one, loaded
  // remains true and the error is held back. Without a club, loaded becomes true only when the
  // request has ended in a failure.
  return {
    club,
    loaded: !!club || (!loading && !!failure),
    loading,
    error: club ? undefined : failure,
    load,
  };
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.WHITE_COLOR },
});
