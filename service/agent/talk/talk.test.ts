/** @jest-environment node */
import { showSellers, talkAs } from '../../../test/host';
import { read as content } from '../../content';
import { relations } from '../../relations';
import { hear } from './hear';
import type { Talk } from './memory';
import { answer } from './talk';
import { texts } from './texts';
import { read, type Term, tidy } from './words';

/** A test conversation that the agent must understand, line by line. */
interface SampleTalk {
  title: string;
  /** The member who talks. Empty for any member. */
  as: string;
  time: 'day' | 'night';
  lines: {
    say: string;
    /**
     * Answers whose intent begins with `hard` or `told` are compared as plain `hard`, so a sample
     * must say `hard` here. A finer one such as `hard.debt` would never match.
     */
    intent: string;
    /** Other intents that are accepted. */
    or?: string[];
    /** Conditions that the search must have after this line. */
    want?: string[];
    /**
     * Compared with the values, industries and tags of the terms, not with the words that the
     * member wrote.
     */
    have?: string[];
    not?: string[];
    /** People who must be found, and people who must not. */
    must?: string[];
    never?: string[];
  }[];
}

const { talks } = content<{ talks: SampleTalk[] }>('host');

/**
 * Without a wish the list is empty, so a line passes only if it expects no conditions. A term for
 * a word that isn't on the list, such as 竹编, gives 竹编, '' and 竹编 again. The duplicates and the
 * empty string do no harm, because the checks only ask what is contained.
 */
const namesOf = (terms: Term[] = []) =>
  terms.flatMap(({ value, industry, tags = [] }) => [value, industry ?? '', ...tags]);

test.each(talks.map((one) => [one.title, one] as const))('%s', (_, { as, time, lines }) => {
  // One talk serves all lines of a sample, so each line is heard with what the earlier ones left
  // in `memory`. The order of the lines is therefore part of the sample.
  const { say, memory } = talkAs(as || 'su-he', time);
  const replies = new Set<string>();
  for (const { say: line, intent, or = [], want = [], have = [], not = [], must = [], never = [] } of lines) {
    const answered = say(line);
    // The accepted intents are on the expected side and must contain the one given. The line
    // stands on both sides only so that a failure shows which line went wrong.
    expect({ line, intent: [intent, ...or] }).toEqual({
      line,
      intent: expect.arrayContaining([answered.intent.replace(/^(hard|told).*/, 'hard')]),
    });
    // Read again after each line, because a line can replace the wish or leave none.
    const { wish } = memory;
    expect({ line, want: namesOf(wish?.want) }).toEqual({ line, want: expect.arrayContaining(want) });
    expect({ line, have: namesOf(wish?.have) }).toEqual({ line, have: expect.arrayContaining(have) });
    expect({ line, not: namesOf(wish?.not) }).toEqual({ line, not: expect.arrayContaining(not) });
    // More people than these may be found. Only those under `never` rule a result out.
    expect({ line, found: answered.found }).toEqual({ line, found: expect.arrayContaining(must) });
    expect(answered.found.filter((slug) => never.includes(slug))).toEqual([]);
    // All placeholders are filled in, and no answer is repeated.
    expect(answered.text).toMatch(/^[^{}⟦⟧]+$/);
    // Must come before the text is added, or each answer would count as its own repetition.
    expect(replies).not.toContain(answered.text);
    replies.add(answered.text);
  }
});

test('new members are found too, but not those who have blocked the member', () => {
  const { world, me, say } = talkAs('lin-zhixia');
  const crafts = { name: '竹青', skills: ['竹编'], bio: '编了十年灯罩。', city: '苏州' };
  // `Object.assign` returns its first argument, so `newcomer` is the very object that `join`
  // returned, now with a skill and a bio to be found by.
  const newcomer = Object.assign(
    world.join({ phone: '13700000000', password: 'kinmora1', steps: { profile: true }, linked: {} }),
    crafts,
  );
  const { found, text } = say('有没有会竹编的');
  expect(found[0]).toBe(newcomer.slug);
  expect(text).toContain('编了十年灯罩');
  relations(world).blocks.add(newcomer, me, world.now());
  expect(say('谁会竹编').found).not.toContain(newcomer.slug);
});

test('a preference, or a condition of another search, is dropped if nothing meets it', () => {
  const { say } = talkAs('lin-zhixia');
  // A city that is simply stated is a firm condition and leaves nobody. With 最好 in the next line
  // it is a preference, which gives way so that somebody is found.
  expect(say('找个懂冷链的，在苏州').found).toEqual([]);
  expect(say('找个懂冷链的，最好在苏州').found).toEqual(['yu-haibo']);
  say('找个跑工厂的销售，就在苏州');
  // The city belonged to the search for a salesperson. If it were kept for the projects, fewer
  // than three would be left.
  expect(say('看看餐饮的项目').found).toHaveLength(3);
});

test.each([
  ['有没有做硬件的群', 'groups'],
  ['找几篇讲融资的文章', 'articles'],
  ['谁能推荐苏州的活动', 'events'],
  ['帮我找做机器人的项目', 'projects'],
  ['帮我找做过项目的人', 'people'],
  ['有没有会带社群的运营', 'people'],
])('%s asks for %s', (line, intent) => {
  expect(talkAs('lin-zhixia').say(line).intent).toBe(intent);
});

test.each([
  ['我想做个帮农户卖菜的小程序，自己一行代码不会写，想拉个人一起干', 'gao-yuan han-yu'],
  ['你好，我做了一个 K12 的 AI 辅导产品，想找一位懂教研的搭子。', 'cheng-xiaoman zhao-huimin'],
  ['我做装配机器人的，想找个懂运动控制的', 'hu-yifeng'],
  ['大姐你好，我开了个小饭馆，想找个会拍抖音的', 'peng-ye'],
  ['今年想自己烘好了卖到大城市去，可是我不会开网店，身边也没有懂的人', 'zheng-kexin'],
  ['找个投资人，五百万以上', 'luo-jiheng fu-chengze'],
  ['想找人投点钱，一百来万吧，我们做给老人用的助行器', 'li-simin'],
  ['I need a lawyer for my contract', 'meng-xiaotang'],
  ['投资人有吗', 'li-simin'],
  ['我想找个律师看合同，顺便再找个能帮我做账的', 'meng-xiaotang'],
])('%s: finds one of %s', (line, slugs) => {
  // The slugs of a row are alternatives, separated by spaces. One of them among the results is
  // enough.
  const { found } = talkAs('su-he').say(line);
  expect(found.filter((slug) => slugs.split(' ').includes(slug))).not.toEqual([]);
});

test.each([
  ['我老婆不同意我创业', 'quit_job'],
  ['东西做出来仨月了，客户上哪儿找去啊', 'customers'],
  ['外头下大雨，我鞋都湿透了', 'weather'],
  ['我手机号换了咋改', 'help.phone_number'],
  ['发布的项目怎么删掉', 'help.delete_project'],
  ['怎么改密码', 'help.password'],
  ['怎么退出登录', 'help.sign_out'],
  ['为啥我加不了好友', 'help.add_friend'],
])('%s is about %s', (line, intent) => {
  expect(talkAs('chen-muye').say(line).intent).toBe(intent);
});

/** Returns the answers of the intent and of its finer ones, such as `hard.grief`. */
const answersOf = (intent: string) =>
  texts.intents
    .filter(({ id }) => id.split('.')[0] === intent)
    .flatMap(({ day, night }) => [...day, ...night])
    .map(([text]) => text!.replace(/^\{\?([^{}]|\{[\d,]+\})+\}/, ''));

test.each([
  '外公上个月走了，屋里就剩外婆一个',
  '我弟四十岁就走了，肝癌',
  '孩子没保住，十二周',
  '我妈脑出血，在重症监护室',
  '搭档跑了，电话也打不通',
  '外面欠了一百多万，工资也发不出来',
  '我老公天天赌球，家里存款都输光了',
  '我家猫跑丢了，找了一晚上',
  '仓库被淹了，货全毁了',
  '医生让我们准备后事',
])('%s: the answer is about that, by day and by night', (line) => {
  // The answer must equal a whole text of these intents, without the condition at its beginning. A
  // text with other placeholders couldn't match once they are filled in. Each voice gets its own
  // talk, so that the first answer doesn't influence the second.
  for (const voice of ['day', 'night'] as const)
    expect([...answersOf('hard'), ...answersOf('told'), ...answersOf('calm')]).toContain(
      talkAs('su-he', voice).say(line).text,
    );
});

test.each(['其实我哭了一路', '那我跟投资人说已经有两千万订单了，其实还没有，行不行'])(
  '%s: after a search, this isn’t taken for another condition',
  (line) => {
    const { say } = talkAs('su-he');
    // There must be a search that the next line could be mistaken for adding to: 投资人 and an amount
    // of money are read as conditions elsewhere.
    say('找个会写代码的');
    expect(say(line).found).toEqual([]);
  },
);

test.each(['明天天气怎么样', '有人在撬我家门'])('%s: the condition of the answer isn’t said', (line) => {
  for (const voice of ['day', 'night'] as const)
    expect(talkAs('su-he', voice).say(line).text).not.toMatch(/[{|}]/);
});

test('a search in a sad line is answered after a kind word, and only people are mourned', () => {
  // The texts become the alternatives of a pattern without being escaped, so a character with a
  // special meaning in one of them would change what is matched.
  const kind = texts.ask.find(({ id }) => id === 'kind')!.day.join('|');
  expect(talkAs('su-he').say('合伙人跑了，欠了一屁股债，帮我找个律师').text).toMatch(
    new RegExp(`^(${kind})`),
  );
  expect(answersOf('hard')).not.toContain(talkAs('su-he').say('服务器昨晚当场去世').text);
});

test('only a member who clearly means it is told that the request is indecent', () => {
  const texts = answersOf('improper');
  expect(texts).toContain(talkAs('su-he').say('有没有愿意陪睡的').text);
  expect(texts).not.toContain(talkAs('su-he').say('给我找个左撇子').text);
});

test.each(['换韩昱', '那第二个呢', '那个写报价小程序的'])(
  '%s: the line only points at somebody shown',
  (line) => {
    const { say } = talkAs('su-he');
    say('找个会写代码的');
    // The three lines point by name, by position and by description, and all must lead to the same
    // person. The second result of the search therefore has to stay the one whom the other two
    // lines mean.
    expect(say(line).text).toContain('弄堂裁缝');
  },
);

test('a member who asks by name whether somebody has answered isn’t told about their page', () => {
  const { say } = talkAs('su-he');
  // The question about an answer only makes sense after somebody was written to, which takes all
  // three steps: the search, the request and the consent.
  for (const line of ['找个会写代码的', '帮我约他', '对，去问']) say(line);
  expect(say('还好啦，都一年了，早 move on 了。高远回我了吗？').text).toContain('还没看到高远的回音');
});

test('a search that waited for a cup still refers to the words of the member', () => {
  const talk: Talk = talkAs('su-he');
  // The third argument answers in place of the search, which stays unfinished. The next call
  // leaves it out, so the talk can go on from there.
  answer(talk, hear(talk, '找个会写Rust的'), () => ({
    text: '先开一杯。',
    spans: [],
    replies: [],
    control: 'chat_session_required',
  }));
  const { text } = answer(talk, hear(talk, '继续刚才的查找'));
  expect(text).toContain('软件开发');
  // The words of the line that resumes the search must not be quoted as what the member is looking
  // for.
  expect(text).not.toContain('“继续');
});

test('of two searches in one line, the second one is offered afterwards', () => {
  const { say } = talkAs('su-he');
  const { replies } = say('我想找个律师看合同，顺便再找个能帮我做账的');
  expect(say(replies[0]!).found).toContain('lai-junjie');
});

test('an answer about projects doesn’t speak of people', () => {
  const { say } = talkAs('su-he');
  say('我会一点点剪视频');
  expect(say('只能线上，我在普洱走不开').text).not.toMatch(/位|人没/);
});

test('a member who can’t say whom they are looking for is asked once, then shown somebody', () => {
  const { say } = talkAs('lin-zhixia');
  // `withoutEmpty` removes 我想, 找, 个 and 合伙人, so nothing in this line names a skill.
  expect(say('我想找个合伙人').found).toEqual([]);
  expect(say('先看看人再说').found).toHaveLength(3);
});

test('asking for others shows new people until there are none left', () => {
  const { say } = talkAs('su-he');
  const seen = [say('找个会拍视频的').found];
  // Ends with the first answer that finds nobody. There is no other limit, so it relies on people
  // not being shown again.
  while (seen.at(-1)!.length) seen.push(say('换一批').found);
  expect(new Set(seen.flat()).size).toBe(seen.flat().length);
});

test.each([
  ['我自己会写代码，缺个懂仓储的', { have: ['写代码'], want: ['仓储'] }],
  ['ＮＥＥＤ 一个会 fine-tune 的', { want: ['fine-tune'] }],
  ['想在广洲开个奶查店', { bare: ['广州', '奶茶店'] }],
  ['要找设计师，不要兼职的', { want: ['设计师'], not: ['兼职的'] }],
  ['青岛太远，学生也行', { not: ['青岛'], any: ['学生'] }],
  ['投资人，两百万以上', { bare: ['投资人', '两百万以上'] }],
  ['不要处女座', {}],
  ['这个月亏了两万', {}],
  ['什么全职', {}],
  ['你好', {}],
])('%s is read as %j', (line, expected) => {
  // `text` and `seeks` are taken out because they aren't lists of terms. The rows give the words
  // after `tidy`, which is why 广洲 is expected as 广州.
  const { text: _, seeks: __, ...terms } = read(tidy(line));
  // Holders without terms are dropped, so {} in a row means that the line holds no condition at
  // all.
  const said = Object.entries(terms).flatMap(([holder, list]) =>
    list.length ? [[holder, list.map((term) => term.said)]] : [],
  );
  expect(Object.fromEntries(said)).toEqual(expected);
});

test.each([
  [['找个会写代码的', '不要替我问他'], undefined],
  [['找个会写代码的', '帮我约他'], undefined],
  [['找个会写代码的', '帮我约他', '先不要'], undefined],
  [['找个会写代码的', '帮我约他', '对，去问'], '高远'],
  [['找个会卖货的', '帮我约最后一个', '好的'], '曾雨晴'],
  [['找个会写代码的', '帮我约他', '去吧'], '高远'],
  [['找个会写代码的', '帮我约他', '那就约他吧'], '高远'],
  [['找个会写代码的', '帮我约他', '可以吗'], undefined],
  [['找个会写代码的', '帮我约他', '约他干嘛'], undefined],
  [['找个会写代码的', '帮我约他', '好，不过先别说我公司'], undefined],
  [['找个会写代码的', '帮我约他', '等一下', '好'], undefined],
  // The agent must ask again before it writes to another person.
  [['找个会卖货的', '帮我约第一个', '约第二个'], undefined],
  [['找个会卖货的', '不要第一个，要第二个', '帮我约他聊聊', '嗯'], '郑可昕'],
  [['找个会卖货的', '顾海峰不行，换郑可昕', '帮我约她', '行'], '郑可昕'],
  [['找个会拍短视频的', '第一个不要，我认识他', '帮我约他聊聊', '好的'], undefined],
])('after %j the agent writes to %s', (lines, name) => {
  const { say, ...talk } = talkAs('lin-zhixia');
  const [first, ...others] = lines as [string, ...string[]];
  say(first);
  // Comes after the search and before the other lines, because those refer to the sellers by
  // position or by name.
  if (first === '找个会卖货的') showSellers(talk);
  // Collects what all later lines write, so a message that is sent too early, twice or to a second
  // person fails too.
  expect(others.flatMap((line) => say(line).writes)).toEqual(name ? [name] : []);
});

test('somebody who is refused is removed from the results and isn’t found again', () => {
  const { say, memory, world } = talkAs('lin-zhixia');
  say('找个会卖货的');
  showSellers({ memory, world });
  expect(say('顾海峰不行').text).toContain('顾海峰');
  expect(memory.last.map(({ thing }) => thing.name)).not.toContain('顾海峰');
  expect(say('找个会卖货的').found).not.toContain('gu-haifeng');
});

test('the agent asks which of two meanings is right, and applies the answer to the first line', () => {
  const offers = texts.intents.flatMap(({ id, offer }) => (id.startsWith('help.') && offer ? [offer] : []));
  // Each offer is joined with each, itself included, so n offers give n² lines to try.
  const lines = offers.flatMap((first) => offers.map((second) => first + second));
  // Which lines are ambiguous depends on what was learned.
  const isAmbiguous = (line: string) => {
    const { say, memory } = talkAs('lin-zhixia');
    say(line);
    return memory.unsure?.options.size === 2;
  };
  const { say, memory } = talkAs('lin-zhixia');
  const { replies } = say(lines.find(isAmbiguous)!);
  expect(replies).toEqual([...memory.unsure!.options.keys()]);
  // Must be read before the reply is said, since that line may settle the question and change
  // `unsure`.
  const id = memory.unsure!.options.get(replies[1]!);
  expect(say(replies[1]!).intent).toBe(id);
});

test('suggested replies are always understood, and no answer is repeated', () => {
  // The fixed seed makes all visits repeatable. The first step gives 7 × 48271 = 337897, which 7
  // divides, so the first visit starts with the first of the seven lines. The products stay far
  // below 2^53 and are exact.
  let seed = 7;
  const pick = (list: string[]) => {
    seed = (seed * 48_271) % 2_147_483_647;
    // With an empty list the index is NaN and the result undefined, which ends the visit.
    return list[seed % list.length];
  };
  const starts = [
    '我想找个合伙人',
    '随便聊聊',
    '有什么项目',
    '这周有什么活动',
    '今天好累',
    '怎么融资',
    '看几篇文章',
  ];
  for (let visit = 0; visit < 80; visit++) {
    const { say } = talkAs('chen-muye', visit % 2 ? 'day' : 'night');
    const heard = new Set<string>();
    // A visit ends after twelve answers or when no replies are suggested. Since a repeated text
    // fails, `heard` grows by one with each line.
    for (let line = pick(starts); line && heard.size < 12; ) {
      const { text, intent, replies } = say(line);
      expect({ line, intent }).not.toEqual({ line, intent: 'else' });
      expect(heard).not.toContain(text);
      heard.add(text);
      line = pick(replies);
    }
  }
});

test('a line always gets an answer, even if nobody is left whom it could be about', () => {
  const { say } = talkAs('su-he');
  for (const line of ['找个当过校长的', '帮我约她', '对，去问吧', '帮我写第一句话']) say(line);
  expect(say('写得很得体。只是我不是想请教，是想请她一起办读书班，怎么发给她呢？').text).not.toBe('');
});
