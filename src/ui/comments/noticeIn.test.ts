/*
 * Checks that a notice runs from the first "==" to the last, has at least one character and stays
 * on one line.
 */
import { noticeIn } from './noticeIn';

test.each([
  ['==补充了两张照片==', '补充了两张照片'],
  ['a==b==c==d', 'b==c'],
  ['=====', '='],
  ['====', undefined],
  ['==第一行\n第二行==', undefined],
])('the notice in %j is %j', (comment, notice) => expect(noticeIn(comment)).toBe(notice));
