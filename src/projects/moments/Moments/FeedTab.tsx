/*
 * Shows one tab of the moments feed, with its own paged list, picture viewer and vote, delete and
 * navigation actions. All tabs can be mounted together, so shown decides which of them loads on a
 * visit or refreshes when membership starts. Changes made elsewhere reach the rows through
 * useMomentChanges, and a change of the stored articles triggers a refresh. Scroll positions and
 * the list itself are handed up to the parent.
 */
import { useEffect, useRef, useState } from 'react';
import type { FlatList } from 'react-native';
import { confirm } from '../../../platform/dialogs';
import { NotificationHandler } from '../../../shell/NotificationHandler';
import type { Navigation } from '../../../shell/navigation';
import { useSend } from '../../../shell/store';
import { useLastChange } from '../../../shell/useLastChange';
import {
  deleteMoment,
  downVoteMoment,
  fetchMoments,
  upVoteMoment,
} from '../../../store/actions/momentActions';
import type { MomentRecord } from '../../../store/records/moment';
import { RefreshList } from '../../../ui/lists/RefreshList';
import { usePagedList } from '../../../ui/lists/usePagedList';
import { PictureViewer, type Viewed } from '../../../ui/pictures/PictureViewer';
import { RowLine } from '../../../ui/Separator';
import { useMembershipStart } from '../../../ui/useMembershipStart';
import { MomentCard } from '../MomentCard';
import { useMomentChanges } from '../useMomentChanges';

/** What the moments of a tab are about. The tab with all moments has none. */
export type FeedType = 'Idea' | 'User' | 'Article' | 'my_moments';

interface FeedTabProps {
  type?: FeedType;
  /** The text for an empty list. */
  empty: string;
  shown: boolean;
  navigation: Navigation;
  /**
   * Receives the list for scrolling from outside, or null when there is none.
   */
  listRef: (list: FlatList<MomentRecord> | null) => void;
  onScroll: (y: number) => void;
}

/** One tab of the feed with its own list. */
export function FeedTab({ type, empty, shown, navigation, listRef, onScroll }: FeedTabProps) {
  const send = useSend();
  const { listProps, loadMore, refresh, update } = usePagedList((page) =>
    fetchMoments({ paginate: { page, per: 5 }, type }),
  );
  // Tells which new moments enter this tab. The tab without a type and my_moments take every one;
  // the others compare types, so Idea accepts a moment about an Idea and rejects one about a User.
  useMomentChanges(update, ({ momentable_type: about }) => !type || type === 'my_moments' || type === about);
  useLastChange(({ Moment }) => Moment.articles, refresh);
  // Coming back to a tab loads its next page.
  useEffect(() => {
    // Hidden tabs run this effect too but load nothing until they are shown.
    if (shown) loadMore();
  }, [shown, loadMore]);
  // The answer also tells whether the member may write moments now.
  useMembershipStart(() => {
    if (shown) refresh();
  });
  const [viewed, setViewed] = useState<Viewed>();
  // The row's fields travel along as params, with the id repeated as momentId.
  const open = useOpenOnce((moment: MomentRecord) =>
    navigation.push('MomentDetail', { ...moment, momentId: moment.id }),
  );

  // Pictures open the viewer only for a moment with topped_at; other cards get no image handler.
  // The author may be missing, so its id is read with optional chaining. The vote handlers return
  // the result of send to the card, whereas deletion discards it.
  function renderItem({ item }: { item: MomentRecord }) {
    const { id, images, text, author_info: author, attached_link: link } = item;
    return (
      <MomentCard
        inFeed
        data={item}
        navigation={navigation}
        onPress={() => open(item)}
        onAvatar={() => navigation.push('HomeDetail', { userId: author?.id })}
        onAttachedLink={() =>
          NotificationHandler.handleNotification({
            redirect: link?.redirect,
            navigator: navigation,
            currentRoute: 'Home',
          })
        }
        onImagePress={item.topped_at ? (index) => setViewed({ images, index, text }) : undefined}
        onUpVote={() => send(upVoteMoment(id))}
        onDownVote={() => send(downVoteMoment(id))}
        onDelete={() =>
          confirm('你是否确定要删除该动态？', '确定', () => void send(deleteMoment(id)), { title: '提示' })
        }
      />
    );
  }

  return (
    <>
      <RefreshList
        {...listProps}
        flatRef={listRef}
        renderItem={renderItem}
        initialNumToRender={4}
        ItemSeparatorComponent={RowLine}
        noDataText={empty}
        noMoreTitle="- 已显示全部 -"
        onScroll={({ nativeEvent }) => onScroll(nativeEvent.contentOffset.y)}
      />
      <PictureViewer viewed={viewed} onClose={() => setViewed(undefined)} />
    </>
  );
}

/** Ignores a second tap within one second. */
function useOpenOnce(open: (moment: MomentRecord) => void) {
  // One ref serves all rows, so quick taps on two different cards also open only the first. The
  // initial 0 lets the first tap through.
  const last = useRef(0);
  return (moment: MomentRecord) => {
    // An ignored tap does not renew the wait: after a tap at 5000 ms, one at 5600 is dropped and
    // one at 6000 opens again.
    if (Date.now() - last.current < 1000) return;
    last.current = Date.now();
    open(moment);
  };
}
