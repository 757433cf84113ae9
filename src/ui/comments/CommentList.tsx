/*
 * Connects the list of comments with the functions of `useComments`. Each row's buttons are bound
 * to its own record here, so `CommentItem` needs neither the navigation nor an id.
 */
import noComments from '../../image/comments_empty_holder.png';
import { getSkeletonImage } from '../../shell/commonUtils';
import type { Navigation } from '../../shell/navigation';
import type { CommentRecord } from '../../store/records/moment';
import { RefreshList, type RefreshListProps } from '../lists/RefreshList';
import { CommentItem } from './CommentItem';
import type { useComments } from './useComments';

/**
 * `renderItem` is left out because the component sets it after spreading the other props. The
 * props before the spread, such as `emptyImage`, are defaults that a caller can replace.
 */
interface CommentListProps extends Omit<RefreshListProps<CommentRecord>, 'renderItem'> {
  /**
   * Only these two are needed, but the whole result of `useComments` fits as well.
   */
  actions: Pick<ReturnType<typeof useComments>, 'onReply' | 'onDelete'>;
  navigation: Navigation;
}

/** The page of a project or moment: its header shows the record, and the comments follow as rows. */
export const CommentList = ({ actions, navigation, ...list }: CommentListProps) => (
  <RefreshList
    skeletonImage={getSkeletonImage('Idea')}
    showHeaderWhenNoData
    emptyImage={noComments}
    emptyContainerHeight={350}
    noMoreTitle="- 已显示全部评论 -"
    {...list}
    renderItem={({ item }) => (
      <CommentItem
        data={item}
        onAvatar={() => navigation.push('HomeDetail', { userId: item.user_id })}
        onReply={() => actions.onReply(item)}
        onDelete={() => actions.onDelete(item)}
      />
    )}
  />
);
