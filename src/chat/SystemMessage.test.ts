/*
 * Checks where boldRuns splits: at underscores around text without spaces, reaching to the last
 * possible underscore.
 */
import { boldRuns } from './SystemMessage';

test.each([
  ['你的_实名认证_已经通过', ['你的', '实名认证', '已经通过']],
  ['_一_ 和 _二_', ['', '一', ' 和 ', '二', '']],
  ['_一_和_二_ 都', ['', '一_和_二', ' 都']],
  ['两条 _ 在 _ 空格之间', ['两条 _ 在 _ 空格之间']],
  ['只有_一条', ['只有_一条']],
])('the bold parts of "%s"', (text, runs) => {
  expect(boldRuns(text)).toEqual(runs);
});
