/*
 * Checks how `withNeed` merges a changed need into a list of two. The rows are flattened to a text
 * such as "1 old note, 2", so one comparison covers order, merged fields and absent ones.
 */
import type { JobDescriptionRecord } from '../store/records/need';
import { withNeed } from './changedNeeds';

const need = (id: number, more: Partial<JobDescriptionRecord> = {}): JobDescriptionRecord => ({
  id,
  type: 'hiring',
  user_id: 1,
  tags: [],
  description: '',
  ...more,
});
const list = [need(1, { title: 'old', admin_comment: 'note' }), need(2)];

test.each([
  [
    'takes the place of its older self and keeps what it does not tell',
    need(1, { title: 'new' }),
    '1 new note, 2',
  ],
  ['comes first where it is new', need(3, { title: 'new' }), '3 new, 1 old note, 2'],
])('a changed need %s', (_, changed, expected) => {
  const rows = withNeed(list, changed, true);
  expect(
    rows
      .map(({ id, title, admin_comment }) => [id, title, admin_comment].filter(Boolean).join(' '))
      .join(', '),
  ).toBe(expected);
});

test('a need that doesn’t belong to a list updates its row but is never added', () => {
  // `toBe` compares identity: the same array must come back, not an equal copy.
  expect(withNeed(list, need(3), false)).toBe(list);
  expect(withNeed(list, need(2, { title: 'new' }), false)[1]?.title).toBe('new');
});
