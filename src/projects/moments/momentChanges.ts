/*
 * Applies one change to a list of moments and returns the resulting rows without altering the
 * given ones. Each kind of change has its own step, and they work in turn on next.
 */
import type { MomentRecord } from '../../store/records/moment';
import type { MomentState } from '../../store/reducers/momentReducer';

/** The latest change of a moment, made on any page. */
export type MomentChange = Partial<
  Pick<MomentState, 'newMoment' | 'deletedMoment' | 'updatedMoment' | 'newComment' | 'deletedComment'>
>;

/**
 * Compares ids as text, so 1 equals '1'. A missing id becomes 'undefined' and matches no numeric
 * id.
 */
const same = (one: number | string, other?: number | string) => String(one) === String(other);
const isVote = ({ name }: { name: string }) => name === '顶' || name === '踩';

/** Returns the rows after a change. `takes` tells whether a new moment belongs to the list. */
export function withMomentChange(
  rows: MomentRecord[],
  change: MomentChange,
  takes: (moment: MomentRecord) => boolean = () => true,
): MomentRecord[] {
  const { newMoment, deletedMoment, updatedMoment, newComment, deletedComment } = change;
  let next = rows;
  // Copies the matching row and lays the changed fields over it; the other rows stay the same
  // objects.
  const edit = (id: number | undefined, changed: (row: MomentRecord) => Partial<MomentRecord>) => {
    next = next.map((row) => (same(row.id, id) ? { ...row, ...changed(row) } : row));
  };

  // A moment already in the list is not added again, nor is it replaced.
  if (newMoment && takes(newMoment) && !rows.some(({ id }) => same(id, newMoment.id)))
    next = [newMoment, ...next];
  if (deletedMoment) next = next.filter(({ id }) => !same(id, deletedMoment.id));
  if (updatedMoment) edit(updatedMoment.id, () => updatedMoment);
  if (newComment) {
    // filter makes a new array, so reverse does not disturb the order in the old row.
    edit(newComment.moment_id, ({ comment_info = [], commenters }) => ({
      commenters: commenters + 1,
      comment_info: [
        // Votes stay above the comments, the latest first.
        ...comment_info.filter(isVote).reverse(),
        { id: newComment.id, name: newComment.name, text: newComment.comment },
        ...comment_info.filter((entry) => !isVote(entry)),
      ],
    }));
  }
  if (deletedComment) {
    edit(deletedComment.moment_id, ({ comment_info = [], commenters }) => ({
      commenters: commenters - 1,
      comment_info: comment_info.filter(({ id }) => id !== deletedComment.id),
    }));
  }
  // Without any change this is the very array that came in.
  return next;
}
