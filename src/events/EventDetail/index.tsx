/*
 * Loads one event and shows it as the header of a paged list of its reviews. The loaded answer is
 * the one copy of the event that the page renders from: registration, actions and the review modal
 * don't keep their own, but change it through `change`. The header's big button and the bottom
 * button both hand their entry to `run`, which picks the action.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { getSkeletonImage } from '../../shell/commonUtils';
import type { ScreenProps } from '../../shell/navigation';
import { fetchCommentList, fetchEventDetail } from '../../store/actions/eventActions';
import type { EventRecord } from '../../store/records/event';
import { themeConstants } from '../../theme';
import { BottomButton } from '../../ui/bars/BottomButton';
import { LoadingErrorView } from '../../ui/LoadingErrorView';
import { RefreshList } from '../../ui/lists/RefreshList';
import { usePagedList } from '../../ui/lists/usePagedList';
import { PictureViewer, type Viewed } from '../../ui/pictures/PictureViewer';
import { RowLine } from '../../ui/Separator';
import { useAnswer } from '../../ui/useAnswer';
import { useRenewal } from '../../ui/useRenewal';
import { EventDetailHeader } from './EventDetailHeader';
import { EventReviewItem } from './EventReviewItem';
import { EventReviewModal } from './EventReviewModal';
import { useActions } from './useActions';
import { useRegistration } from './useRegistration';

/** The page of one event: time, place, participants and reviews. */
export default function EventDetail({ navigation, route }: ScreenProps<'EventDetail'>) {
  // Keeps the parameters of the first render, since `useState` ignores its argument afterwards.
  // Later changes of `route.params` don't reach this page.
  const [given] = useState(route.params);
  const { eventId, pid } = given;
  // The first reviews arrive together with the event, so the list starts disabled and is filled by
  // `begin` below.
  const { listProps, update, begin } = usePagedList(
    (page) => fetchCommentList({ paginate: { page, per: 15 } }, eventId),
    { enabled: false },
  );
  // The second function passes the reviews and their paging data on to the list. An answer without
  // data leaves the list as it is.
  const { answer, keep, renew, view } = useAnswer(
    () => fetchEventDetail(eventId, pid),
    ({ data }) => data && begin({ data: data.reviews, meta: data.meta }),
  );
  // While the page is open, the event may begin or end.
  useRenewal(() => void renew(fetchEventDetail(eventId)));
  const detail = answer?.data;
  // Merges some fields into the loaded event. `changeOf` gets the record that `keep` hands over,
  // not one remembered from an earlier render, which matters for callbacks that run after a
  // request or another screen. Before an event is loaded nothing changes. A field returned as
  // undefined overwrites the old value: `{ button: undefined }` removes the bottom button.
  const change = (changeOf: (event: EventRecord) => Partial<EventRecord>) =>
    keep((now) => (now?.data ? { ...now, data: { ...now.data, ...changeOf(now.data) } } : now));

  // Has to come before `useActions`, which takes `quit` as one of its actions.
  const { register, quit } = useRegistration(detail, change, navigation);
  const { run, reviewing, closeReview, openReviewPage } = useActions({
    event: detail,
    given,
    change,
    quit,
    addReview: (review) => update((rows) => [...rows, review]),
    navigation,
  });
  const [viewed, setViewed] = useState<Viewed>();
  // The first call fixes the set of pictures, the second gets the index of the tapped one:
  // `show(images)(2)` opens the third picture. A missing set counts as empty.
  const show =
    (images: string[] = []) =>
    (index: number) =>
      setViewed({ images, index });

  return (
    <View style={styles.page}>
      <LoadingErrorView {...view} loaded={!!detail} coverless skeletonImage={getSkeletonImage('Idea')}>
        {detail ? (
          <RefreshList
            {...listProps}
            refreshControl={undefined}
            showHeaderWhenNoData
            ListHeaderComponent={
              <EventDetailHeader
                data={detail}
                navigation={navigation}
                onBigButton={run}
                onRegister={register.partner}
                onIdea={register.project}
                onImage={show(detail.venue?.big_images)}
              />
            }
            ItemSeparatorComponent={RowLine}
            noDataText=" "
            emptyContainerHeight={40}
            renderItem={({ item }) => (
              <EventReviewItem
                itemData={item}
                onUser={() => navigation.navigate('HomeDetail', { userId: item.user_id })}
                onImage={show(item.big_images)}
              />
            )}
          />
        ) : null}
      </LoadingErrorView>
      {detail?.button ? (
        <BottomButton title={detail.button.title} onPress={() => detail.button && run(detail.button)} />
      ) : null}
      {reviewing ? (
        <EventReviewModal
          eventId={eventId}
          tags={reviewing}
          onClose={closeReview}
          onFinish={(review_id) => change(({ button }) => ({ button: button && { ...button, review_id } }))}
          onShare={(reviewId) => {
            // Opening the review page doesn't reset `reviewing`, so without this call the modal
            // would stay open.
            closeReview();
            openReviewPage(reviewId);
          }}
        />
      ) : null}
      <PictureViewer viewed={viewed} onClose={() => setViewed(undefined)} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.WHITE_COLOR },
});
