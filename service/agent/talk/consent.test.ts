/** @jest-environment node */
import { showSellers, talkAs } from '../../../test/host';
import { read } from '../../content';
import { arrive } from './talk';

/** Three people have been shown, and the agent has asked whether it may write to the first one, a man. */
function asked() {
  const { say, ...talk } = talkAs('lin-zhixia');
  say('找个会卖货的');
  // This has to come before 帮我约他: 他 and the ordinals in the tests refer to the people shown here,
  // 顾海峰, 郑可昕 and 曾雨晴 in that order.
  showSellers(talk);
  say('帮我约他');
  return say;
}

/**
 * Both replies are also lines in the tables below: the first must count as a yes, the second as a
 * refusal.
 */
const AGAIN = ['对，去问', '先不要'];

// A yes may come with thanks, a story or even a question. `DOUBT` matches only one to four letters
// before a question mark, so 他什么时候回答？ with seven passes here, while 去问？ in the next table doesn't.
test.each([
  '对，去问',
  '对，去问。谢谢你，我先去开门了',
  '嗯嗯',
  '去嘛',
  '得',
  '整',
  'go',
  'OK 去吧',
  '可以啊 麻烦你了',
  '好的，谢谢',
  '行，跟他说一声',
  '好，去问顾海峰',
  '你帮我问问他吧',
  '行啊哥',
  '对 去问 完事请你撸串',
  '对，去问。多谢了，夜里有个应声的，总比没有好。',
  '对，去问！他什么时候回答？',
  '对，去问！谢谢你呀🥰 你比我女儿有耐心',
  '可以，请去询问。',
  '对去问吧我等着',
  '可以。我这两天在医院守我妈，回消息可能慢点',
  '对 去问吧🙏',
  'yes 去吧 thx',
])('%s: after a clear yes, the agent writes', (line) => {
  expect(asked()(line).writes).toEqual(['顾海峰']);
});

test.each([
  '嗯，我想想',
  '嗯？',
  '好……',
  '好远啊',
  '对了，他是哪的',
  'ok 等下',
  '收到，稍等',
  '行是行，等明天',
  '可以，我考虑一下',
  '行，我跟我爸商量下',
  '好，你先把话给我看看',
  '对方会烦吧',
  '你会跟他说啥',
  '他多大年纪',
  '好了，就这样吧',
  '介绍一下他',
  '行，那你问问他有没有空',
  '对，去问，要是他不忙的话',
  '对 去问 他是不是骗子啊',
  '对，去问？你确定？',
  '好，告诉他周六见',
  '要多久',
  '你定',
  '等我对象同意',
  '好，去找他，顺便再找个律师',
  '问老板',
  '好险',
  '好，去问她',
  '可以问吧他人好吗',
  '谢谢',
  '会员多少钱',
])('%s: nothing is sent, and the agent asks again', (line) => {
  const say = asked();
  // Two of the three are women, so "she" means one of them, and the agent asks about her.
  expect(say(line)).toMatchObject({ writes: [], replies: AGAIN });
  // The later yes shows that the question has stayed open and wasn't dropped.
  expect(say('对，去问').writes).toEqual([line.includes('她') ? '郑可昕' : '顾海峰']);
});

// Some of these begin with a yes. In 好，但别说我名字, `REFUSES` finds 但别 after the comma, and that
// outweighs the 好.
test.each([
  '先不要',
  '算了',
  '好，停',
  '好吧，别去了',
  '我自己去问',
  '好，但别说我名字',
  '可以，但先别说是我',
  '都不行',
  '顾海峰不行',
])('%s: nothing is sent, and a later yes doesn’t change that', (line) => {
  const say = asked();
  expect(say(line).writes).toEqual([]);
  expect(say('好').writes).toEqual([]);
});

// Even a clear yes such as 好啊，约郑可昕 only moves the question, because `decide` sets `agreed` only if
// everybody chosen was already asked about. 两个都约 therefore asks again, although 顾海峰 is one of the
// two.
test.each([
  ['行 那就第二个吧', ['郑可昕']],
  ['好啊，约郑可昕', ['郑可昕']],
  ['去问第三个', ['曾雨晴']],
  ['约她', ['郑可昕']],
  ['好，约何景川', ['何景川']],
  ['不是他，是第二个', ['郑可昕']],
  ['约郑姐', ['郑可昕']],
  ['两个都约', ['顾海峰', '郑可昕']],
  ['除了第一个都约', ['郑可昕', '曾雨晴']],
  ['第一个和第三个都约一下', ['顾海峰', '曾雨晴']],
])('%s: for other people, the agent asks first', (line, names) => {
  const say = asked();
  const { writes, text } = say(line);
  expect(writes).toEqual([]);
  // The names must be in the question, since the 好 below allows writing to exactly these people,
  // in this order.
  for (const name of names) expect(text).toContain(name);
  expect(say('好').writes).toEqual(names);
});

test('who tells how they are isn’t reminded of the question, and a bare yes isn’t taken for its answer', () => {
  const say = asked();
  expect(say('好累啊').text).not.toContain('顾海峰');
  // After an aside, `decide` accepts a yes only with a word such as 去 or 问: 嗯 has none, 对，去问 has
  // both.
  expect(say('嗯').writes).toEqual([]);
  expect(say('对，去问').writes).toEqual(['顾海峰']);
});

test('once the agent has written to somebody, it doesn’t offer that again', () => {
  const say = asked();
  say('对，去问');
  // All three lines go to the same talk, so the offer must stay away for several turns.
  for (const line of ['他养狗吗', '那他抽烟不', '他有几个孩子'])
    expect(say(line).text).not.toMatch(/要我去|我可以先去/);
});

test('who tells of trouble isn’t asked again, and nothing is sent', () => {
  const say = asked();
  expect(say('老伴上个月确诊了，心里很乱').text).not.toMatch(/顾海峰|不急/);
  expect(say('好').writes).toEqual([]);
});

test('who asks for all is asked only about those to whom the agent hasn’t written', () => {
  const say = asked();
  say('对，去问');
  expect(say('他们都帮我约一下').text).not.toContain('顾海峰');
  expect(say('对，去问').writes).toEqual(['郑可昕', '曾雨晴']);
});

test('who refuses somebody to whom the agent has already written is told so', () => {
  const say = asked();
  say('对，去问');
  expect(say('不要第一个了').text).toContain('收不回来');
  // The notice is given once; refusing the same person again gets another answer.
  expect(say('也不要第一个').text).not.toContain('收不回来');
});

test('a question about somebody else replaces the first one', () => {
  const say = asked();
  expect(say('嗯，那第三个呢').text).toContain('曾雨晴');
  expect(say('好').writes).toEqual([]);

  const mistaken = asked();
  // Only three people were shown, so nobody is chosen, and `decide` returns before it looks for a
  // yes, without `open`.
  expect(mistaken('约第五个').text).toContain('第 5 个');
  expect(mistaken('好').writes).toEqual([]);
});

test('a draft that is refused or accepted isn’t written again', () => {
  for (const line of ['行，就这样，我自己发', '挺好，就用这个', '先不发']) {
    const say = asked();
    say('帮我写第一句话');
    expect(say(line).text).not.toMatch(/第一句|起头|开口/);
  }
});

test('a yes after the next greeting doesn’t answer a question from the last visit', () => {
  // `asked` returns only `say`, but `arrive` needs the rest of the talk.
  const { say, ...talk } = talkAs('lin-zhixia');
  for (const line of ['找个会卖货的', '帮我约他']) say(line);
  arrive(talk);
  expect(say('好').writes).toEqual([]);
});

test('after any line, "好" allows the agent to write only if its last question has named that person', () => {
  const { lines } = read<{ lines: Record<string, string[]> }>('unheard');
  for (const line of Object.values(lines).flat()) {
    const say = asked();
    const { text } = say(line.split('|')[0]!);
    const question = text.split('\n').at(-1)!;
    // With two questions in the reply, 好 could answer either, so anything written after it counts
    // as wrong.
    const isClear = text.match(/？/g)?.length === 1 && question.endsWith('？');
    const wrong = say('好').writes.filter((name) => !isClear || !question.includes(name));
    // `line` and `text` stand on both sides only so that a failure shows them.
    expect({ line, text, wrong }).toEqual({ line, text, wrong: [] });
  }
});
