/*
 * Joins two independent sources on one screen: `useIdea` supplies the project and `useComments`
 * supplies the paged comments with their actions. The project is drawn as the header of the
 * comment list, so both scroll together. Until the project is there, the share button, the tool
 * bar and the header stay away. A failed load takes over the content only when no project is
 * available to show.
 */
import { useDeferredValue, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import shareIcon from '../../image/idea_detail_blackshare.png';
import { HeaderShownContext, type ScreenProps } from '../../shell/navigation';
import {
  composeIdeaComment,
  fetchIdeaComment,
  removeIdeaComment,
  replyIdeaComment,
} from '../../store/actions/ideaActions';
import { themeConstants } from '../../theme';
import { DetailNavigationBar } from '../../ui/bars/DetailNavigationBar';
import { CommentList } from '../../ui/comments/CommentList';
import { useComments } from '../../ui/comments/useComments';
import { ImageButton } from '../../ui/ImageButton';
import { PageError } from '../../ui/PageError';
import { IdeaDetailHeader } from './IdeaDetailHeader';
import { IdeaDetailToolBar } from './IdeaDetailToolBar';
import { shareIdea } from './share';
import { useIdea } from './useIdea';

/** The page of one published project, with its comments. */
export default function IdeaDetail({ navigation, route }: ScreenProps<'IdeaDetail'>) {
  const { ideaId, pid } = route.params;
  const { idea, deleted, failed, load } = useIdea(ideaId);
  const { listProps, onComment, ...actions } = useComments({
    // `pid` goes along with the first page only. On later pages, or without a `pid`, the condition
    // is falsy and the spread adds no key to the request.
    page: (page) =>
      fetchIdeaComment({ paginate: { page, per: 10 }, ...(page === 1 && pid && { pid }) }, ideaId),
    write: (comment) => composeIdeaComment({ comment }, ideaId),
    answer: (comment_id, comment) => replyIdeaComment(ideaId, { comment_id, comment }),
    remove: (comment_id) => removeIdeaComment(ideaId, { comment_id }),
    compose: (params) => navigation.navigate('IdeaComment', params),
  });
  // The first render draws only what fits on the screen. Everything else follows in one step, so that nothing
  // jumps.
  const whole = useDeferredValue(!!idea, false);
  // Repeats both requests, because the error page and the comment list share this handler and the
  // project and the comments load separately.
  const retry = () => {
    load();
    listProps.onRetry();
  };
  // The project was deleted in the form above this page.
  useEffect(() => {
    // Runs as an effect because navigating changes state outside this component, which must not
    // happen while it renders.
    if (deleted) navigation.goBack();
  }, [deleted, navigation]);

  return (
    <View style={styles.page}>
      <DetailNavigationBar
        title="项目详情"
        hasLeftIcon
        onBack={navigation.goBack}
        rightEelement={
          idea ? (
            <ImageButton
              image={shareIcon}
              label="分享"
              imageStyle={styles.icon}
              buttonStyle={styles.share}
              onPress={() => shareIdea(idea)}
            />
          ) : null
        }
      />
      {/* Comes before the comments so that the Tab key reaches it first. The layout shows it below them. */}
      {idea ? <IdeaDetailToolBar data={idea} navigation={navigation} onComment={onComment} /> : null}
      <View style={styles.content}>
        {failed && !idea ? (
          <PageError error={failed} style={styles.error} onRetry={retry} />
        ) : (
          <HeaderShownContext value>
            <CommentList
              {...listProps}
              actions={actions}
              navigation={navigation}
              data={whole ? listProps.data : []}
              loading={!whole || listProps.loading}
              loaded={!!idea}
              onRetry={retry}
              ListHeaderComponent={
                idea ? (
                  <IdeaDetailHeader data={idea} whole={whole} navigation={navigation} onComment={onComment} />
                ) : null
              }
            />
          </HeaderShownContext>
        )}
      </View>
    </View>
  );
}

/**
 * `column-reverse` stacks the children from the bottom up. The tool bar, which precedes the
 * content in the source, therefore lands below it; with a plain column the visual order would
 * flip. `content` takes the remaining height through `flex: 1`.
 */
const styles = StyleSheet.create({
  page: {
    flex: 1,
    flexDirection: 'column-reverse',
    paddingTop: 34,
    backgroundColor: themeConstants.WHITE_COLOR,
  },
  content: { flex: 1 },
  error: { flex: 1 },
  share: { position: 'absolute', top: 4, right: 15 },
  icon: { width: 25, height: 25 },
});
