/*
 * Shows the vote and comment counts of a moment as three buttons and keeps those counts up to
 * date. The bar holds no state: it draws what it is given and reports presses. The hook owns the
 * numbers, sends the votes and takes the new totals from the answer, while comments are counted
 * locally through count. A page can therefore pass the hook's votes, busy flags and handlers on to
 * the bar.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import commentIcon from '../../image/tool_comment.png';
import downIcon from '../../image/vote_down.png';
import downSelected from '../../image/vote_down_selected.png';
import upIcon from '../../image/vote_up.png';
import upSelected from '../../image/vote_up_selected.png';
import { useSend } from '../../shell/store';
import { downVoteMoment, upVoteMoment } from '../../store/actions/momentActions';
import type { MomentRecord } from '../../store/records/moment';
import { bodyOf } from '../../store/request';
import { themeConstants } from '../../theme';
import { Tool } from '../../ui/bars/Tool';
import { useBusy } from '../../ui/forms/useBusy';

interface Votes {
  upvoters: number;
  downvoters: number;
  commenters: number;
  /**
   * 1 marks an upvote and -1 a downvote by the member; with any other value neither icon is shown
   * as selected.
   */
  voteStatus?: MomentRecord['vote_status'];
}

interface MomentVoteBarProps {
  data: Votes;
  upvoting?: boolean;
  downvoting?: boolean;
  onUpVote: () => void;
  onDownVote: () => void;
  onComment: () => void;
}

/** The numbers of likes, dislikes and comments of a moment, each with its button. */
export function MomentVoteBar({ data, upvoting, downvoting, ...does }: MomentVoteBarProps) {
  const { upvoters, downvoters, commenters, voteStatus } = data;
  return (
    <View style={styles.bar}>
      <Tool
        wide
        title={`${upvoters}人顶`}
        icon={voteStatus === 1 ? upSelected : upIcon}
        busy={upvoting}
        onPress={does.onUpVote}
      />
      <Tool
        wide
        title={`${downvoters}人踩`}
        icon={voteStatus === -1 ? downSelected : downIcon}
        busy={downvoting}
        onPress={does.onDownVote}
      />
      <Tool wide title={`${commenters}人评`} icon={commentIcon} onPress={does.onComment} />
    </View>
  );
}

/**
 * Returns the numbers of one moment: at first as the page before knew them, then with the changes made here.
 */
export function useVotes(momentId: number | string, moment: Partial<MomentRecord>) {
  // The moment is read only for the initial state. Later changes to that argument do not alter the
  // votes, and missing counts start at 0.
  const send = useSend();
  const [votes, setVotes] = useState<Votes>({
    upvoters: moment.upvoters ?? 0,
    downvoters: moment.downvoters ?? 0,
    commenters: moment.commenters ?? 0,
    voteStatus: moment.vote_status,
  });
  // Each direction has its own busy state, so only the button that was pressed shows as waiting.
  const [upvoting, runUp] = useBusy();
  const [downvoting, runDown] = useBusy();

  // Nothing is changed before the answer, and an answer without data leaves the numbers as they
  // were. The totals are taken over from the service and not computed here, so a vote that moves
  // from down to up corrects both counts at once.
  async function vote(cast: typeof upVoteMoment) {
    const voted = bodyOf(await send(cast(momentId)))?.data;
    if (!voted) return;
    const { upvoters, downvoters, vote_status: voteStatus } = voted;
    // Spreading the current state keeps commenters, including a comment counted while the vote was
    // under way.
    setVotes((now) => ({ ...now, upvoters, downvoters, voteStatus }));
  }
  return {
    votes,
    busy: { upvoting, downvoting },
    onUpVote: () => void runUp(() => vote(upVoteMoment)),
    onDownVote: () => void runDown(() => vote(downVoteMoment)),
    /** Adds or removes one comment. */
    count: (change: 1 | -1) => setVotes((now) => ({ ...now, commenters: now.commenters + change })),
  };
}

const styles = StyleSheet.create({
  bar: {
    height: 50,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-around',
    borderTopWidth: 1,
    borderTopColor: themeConstants.LINE_BORDER_COLOR,
    backgroundColor: themeConstants.WHITE_COLOR,
  },
});
