/** @jest-environment node */
import { showSellers, talkAs } from '../../../test/host';

/** Returns the answer to the last of these lines, and the person it is about. */
function after(...lines: string[]) {
  // Each call starts a new conversation, so two calls within one test share no memory.
  const { say, ...talk } = talkAs('lin-zhixia');
  let given = { text: '', replies: [] as string[] };
  for (const line of lines) {
    given = say(line);
    // Runs only after the line has been answered, so it sets up the results for the next line, not
    // for this answer.
    if (line === SELLERS) showSellers(talk);
  }
  const { about, last } = talk.memory;
  return { ...given, about: about?.name, table: last.map(({ thing }) => thing.name) };
}

/** After this line, a man and two women are shown. */
const SELLERS = '找个会卖货的';

// 第二个 gives index 1 and 最后一个 gives index 2 of the three shown. 她 skips the man, who comes first,
// and means the first woman.
test.each([
  ['第二个是做什么的', '郑可昕'],
  ['最后一个呢', '曾雨晴'],
  ['换郑可昕', '郑可昕'],
  ['约她聊聊', '郑可昕'],
  ['她缺啥', '郑可昕'],
  ['他多久能回', '顾海峰'],
  ['那个做直播的', '郑可昕'],
  ['会西班牙语的那位怎么样', '曾雨晴'],
  ['深圳那个再讲讲', '曾雨晴'],
  ['帮我约那个跑工厂的', '顾海峰'],
])('%s means %s', (line, name) => {
  expect(after('找个会卖货的', line).about).toBe(name);
});

test('“he” is the person mentioned last, who may be from an earlier search', () => {
  // 他 may mean a woman here, because she was picked by number just before.
  expect(after('找个会卖货的', '第二个是做什么的', '帮我约他').about).toBe('郑可昕');
  // The search for a lawyer replaces the last results, so the description has to match somebody
  // from `memory.shown`.
  expect(after('找个会卖货的', '找个律师', '刚才那个跑工厂的呢', '帮我约他').text).toContain('顾海峰');
});

test('after a no, the member can still choose the person or ask for the name', () => {
  expect(after('找个律师', '约她吧', '好，停', '还是约吧').replies).toContain('对，去问');
  expect(after('找个律师', '你记得她叫啥就行').text).toContain('孟晓棠');
});

test.each([
  ['找个会卖货的', '帮我跟做小票那个老板打个招呼'],
  ['找个会卖货的', '刚才那个律师叫什么来着'],
])('%s, %s: nobody shown fits the description, so the agent asks who is meant', (first, line) => {
  const { text, table } = after(first, line);
  expect(text).toMatch(/没对上|没找到/);
  // A description that fits nobody must leave the earlier results as they were, including their
  // order.
  expect(table).toEqual(after(first).table);
});

test.each([
  ['找个会卖货的', '那个做小票的', '赖俊杰'],
  ['有什么项目', '医疗的那个再讲讲', '化验单讲人话'],
])('%s, %s: finds what wasn’t shown before', (first, line, name) => {
  // Without this check, the next one could pass although nothing new was found.
  expect(after(first).table).not.toContain(name);
  expect(after(first, line).table).toContain(name);
});

test.each(['都不行', '这几个都不行，太贵', '一个都不合适', '这仨我都不要', '没一个靠谱的'])(
  '%s: refuses all results',
  (line) => {
    const { table } = after('找个会卖货的');
    const { replies, ...next } = after('找个会卖货的', line);
    expect(next.table.filter((name) => table.includes(name))).toEqual([]);
    // With no results left, no suggested reply may refer to a first one.
    if (!next.table.length) expect(replies.join()).not.toMatch(/第一/);
    // The refusal must outlast a later change of the conditions.
    const { table: later } = after('找个会卖货的', line, '学生也行，便宜点的');
    expect(later.filter((name) => table.includes(name))).toEqual([]);
  },
);

test.each([
  [['最近有什么活动', '帮我报名第一个', '怎么报', '第二个要钱吗'], /人均一百二/],
  [['最近有什么活动', '帮我报名第一个', '在哪里'], /织梭路 6 号/],
  [['最近有什么活动', '几点开始'], /09:30/],
  [['最近有什么活动', '第一个要钱吗'], /不用付钱/],
  [['有什么项目', '做奶茶的那个回本要多久'], /九个月回本/],
  [['有没有店铺转让', '第一个多少钱'], /三万/],
  [['最近有什么活动', '会员多少钱'], /68/],
  [['有什么项目', '说说第二个'], /六分钟出平面图/],
  [['有什么项目', '说说第二个', '老板是谁'], /秦屿.*创始人/],
  [['有什么群', '说说第二个'], /每周四一起吃饭/],
  [['有什么项目', '第二个多少钱', '约一下创始人'], /秦屿/],
  [['最近有什么活动', '第二场谁主办的'], /童玥/],
])('after %j, the answer comes from the result’s page', (lines, told) => {
  // Only the last answer is checked. The lines before it set what 第二个 or a bare 在哪里 refers to.
  expect(after(...lines).text).toMatch(told);
});
