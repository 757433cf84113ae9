/*
 * Shows a moment above its comments, with a vote bar below. The moment comes from the route, while
 * the comments are loaded in pages; `useVotes` and `useComments` hold the changing parts and are
 * joined by `count`, through which the comment list reports to the votes. On closing, the page
 * calls back the one that opened it, and waits for a running deletion first.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { confirm } from '../../platform/dialogs';
import { UMAnalyticsModule } from '../../platform/UMAnalyticsModule';
import { NotificationHandler } from '../../shell/NotificationHandler';
import type { ScreenProps } from '../../shell/navigation';
import { useAppSelector, useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import {
  deleteComment,
  deleteMoment,
  fetchComments,
  postComment,
  replyComment,
} from '../../store/actions/momentActions';
import { fetchProfileData } from '../../store/actions/profileActions';
import { themeConstants } from '../../theme';
import { CommentEntryCard } from '../../ui/comments/CommentEntryCard';
import { CommentList } from '../../ui/comments/CommentList';
import { useComments } from '../../ui/comments/useComments';
import { PictureViewer, type Viewed } from '../../ui/pictures/PictureViewer';
import { Separator } from '../../ui/Separator';
import { MomentCard } from './MomentCard';
import { MomentVoteBar, useVotes } from './MomentVoteBar';

const PAGE = 'MomentDetailPage';

/** One moment with its comments. The route's parameters contain the moment itself. */
export default function MomentDetail({ navigation, route }: ScreenProps<'MomentDetail'>) {
  // Takes the parameters of the first render and splits the ids and the callback from the rest,
  // which is the moment that the card and the votes use.
  const [{ momentId, pid, callBack, ...moment }] = useState(route.params);
  const send = useSend();
  const avatar = useAppSelector(({ Profile }) => Profile.profile?.user?.avatar);
  const { votes, count, onUpVote, onDownVote, busy } = useVotes(momentId, moment);
  const { listProps, onComment, ...actions } = useComments({
    // `pid` is sent with the first page only; later pages carry just the paging.
    page: (page) =>
      fetchComments({ paginate: { page, per: 10 }, ...(page === 1 && pid && { pid }) }, momentId),
    write: (comment) => postComment(comment, momentId),
    answer: (comment_id, comment) => replyComment({ comment_id, comment }, momentId),
    remove: deleteComment,
    // Writing happens on a separate page, which gets its parameters from `useComments`.
    compose: (params) => navigation.navigate('MomentComment', params),
    onCount: count,
  });
  // Undefined keeps the viewer closed. A tap on a picture sets the images, the index and the text
  // together.
  const [viewed, setViewed] = useState<Viewed>();

  /** The running deletion. The page that opened this one is called back only after it has ended. */
  const deletion = useRef<Promise<unknown>>(undefined);
  useOnce(() => {
    UMAnalyticsModule.onPageBegin(PAGE);
    // The avatar is needed for the comment entry, so the profile is requested only if the store
    // has none.
    if (!avatar) send(fetchProfileData());
    return () => {
      UMAnalyticsModule.onPageEnd(PAGE);
      // The opener's callback is optional in both branches, as `then` accepts undefined. After a
      // deletion it receives the result of the request as its argument, otherwise nothing.
      if (deletion.current) deletion.current.then(callBack);
      else callBack?.();
    };
  });
  const remove = () =>
    confirm(
      '你是否确定要删除该动态？',
      '确定',
      () => {
        // The promise must be stored before `goBack`, because closing the page runs the cleanup
        // above, which looks for it. In the other order the opener could be called back at once
        // and load a list that still contains the moment. The page itself closes without waiting
        // for the request.
        deletion.current = send(deleteMoment(momentId));
        navigation.goBack();
      },
      { title: '提示' },
    );

  // A moment without author information opens the page with an undefined `userId`.
  const openAuthor = () => navigation.push('HomeDetail', { userId: moment.author_info?.id });
  const openLink = () =>
    NotificationHandler.handleNotification({
      redirect: moment.attached_link?.redirect,
      navigator: navigation,
      currentRoute: 'Home',
    });
  // The card gets neither `inFeed` nor `onPress`, so its text isn't touchable and it draws no
  // folding buttons or previews. The vote bar appears once the comment list has loaded.
  return (
    <View style={styles.page}>
      <CommentList
        {...listProps}
        actions={actions}
        navigation={navigation}
        ListHeaderComponent={
          <>
            <MomentCard
              data={moment}
              navigation={navigation}
              onAvatar={openAuthor}
              onAttachedLink={openLink}
              onImagePress={(index) => setViewed({ images: moment.images, index, text: moment.text })}
              onDelete={remove}
            />
            <Separator />
            <CommentEntryCard avatar={avatar} onComment={onComment} />
          </>
        }
      />
      {listProps.loaded ? (
        <MomentVoteBar
          data={votes}
          {...busy}
          onUpVote={onUpVote}
          onDownVote={onDownVote}
          onComment={onComment}
        />
      ) : null}
      <PictureViewer viewed={viewed} onClose={() => setViewed(undefined)} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.WHITE_COLOR },
});
