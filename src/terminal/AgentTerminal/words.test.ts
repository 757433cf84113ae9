/*
 * Checks that plainWords turns Markdown into readable text, and that closeMarks hides half-arrived
 * marks at every length of a reply.
 */
import { closeMarks, plainWords } from './words';

test.each([
  ['有一位，**顾海峰**，恒越自动化', '有一位，顾海峰，恒越自动化'],
  ['两位：\n\n1. **周明远**\n2. 郑可昕<br>卖货', '两位：\n1. 周明远\n2. 郑可昕\n卖货'],
  ['- 一\n- 二 `三`', '• 一\n• 二 三'],
  ['| 谁 | 哪里 |\n|-|-|\n| 高远 | 杭州 |', '谁 哪里 \n高远 杭州'],
])('%j is read as %j', (text, words) => {
  expect(plainWords(text)).toBe(words);
});

test('formatting marks are never visible while a reply arrives', () => {
  const reply = '有一位，**顾海峰**，恒越。\n\n- **销售**总监\n- 在苏州\n\n1. 先聊';
  for (let end = 1; end <= reply.length; end++) {
    const words = plainWords(closeMarks(reply.slice(0, end)));
    expect(words).not.toMatch(/[*-]/);
    // The reply's only digit is its list number, which closeMarks holds back until '先' follows.
    expect(words.replace(/\D/g, '')).toMatch(/^1?$/);
  }
});
