/*
 * Checks how one change transforms a list of moments. Each table row gives a change and the
 * expected rows, starting from a list that holds only moment 1; a separate test covers the filter
 * for new moments.
 */
import type { MomentRecord } from '../../store/records/moment';
import { type MomentChange, withMomentChange } from './momentChanges';

/**
 * Votes are built without an id and comments with one. toEqual ignores undefined properties, so
 * the undefined id of a vote does not disturb the comparison.
 */
const entry = (name: string, id?: number) => ({ id, name, text: `${name}的话` });
const moment = {
  id: 1,
  commenters: 2,
  upvoters: 3,
  comment_info: [entry('顶'), entry('踩'), entry('甲', 11)],
} as MomentRecord;
/**
 * Its type is User, so aboutProjects, which accepts only Idea, must keep it out.
 */
const other = { id: 2, momentable_type: 'User' } as MomentRecord;
const aboutProjects = ({ momentable_type }: MomentRecord) => momentable_type === 'Idea';

// Most rows use the default filter, which takes every new moment. Starting from 2 commenters, the
// added comment must give 3 and the deleted one 1.
test.each<[string, MomentChange, unknown]>([
  ['a new one comes first', { newMoment: other }, [other, moment]],
  ['but not twice', { newMoment: { ...moment, text: 'x' } }, [moment]],
  ['a deleted one goes, also when a link gave its id as a text', { deletedMoment: { id: '1' } }, []],
  [
    'a vote brings the new numbers and leaves the rest',
    { updatedMoment: { id: 1, upvoters: 4, vote_status: 1 } as MomentRecord },
    [{ ...moment, upvoters: 4, vote_status: 1 }],
  ],
  [
    'a comment stands below the votes',
    { newComment: { id: 12, moment_id: 1, name: '乙', comment: '好' } as MomentChange['newComment'] },
    [
      {
        ...moment,
        commenters: 3,
        comment_info: [entry('踩'), entry('顶'), { id: 12, name: '乙', text: '好' }, entry('甲', 11)],
      },
    ],
  ],
  [
    'a deleted comment goes',
    { deletedComment: { id: 11, moment_id: 1 } },
    [{ ...moment, commenters: 1, comment_info: [entry('顶'), entry('踩')] }],
  ],
  ['what happens to other moments changes nothing', { deletedComment: { id: 11, moment_id: 9 } }, [moment]],
])('%s', (_, change, rows) => expect(withMomentChange([moment], change)).toEqual(rows));

test('new moments are only added to the lists where they belong', () => {
  expect(withMomentChange([moment], { newMoment: other }, aboutProjects)).toEqual([moment]);
});
