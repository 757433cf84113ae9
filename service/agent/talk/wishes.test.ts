/** @jest-environment node */

import { talkAs } from '../../../test/host';
import { thingsFor } from '../things';

/** Sends these lines one after the other and returns what the last one led to. */
function after(...lines: string[]) {
  // All lines go into one new talk, so each builds on the search that the lines before it left.
  // `map` calls `say` without its object and passes the index as a second argument, so `say`
  // mustn't depend on `this`.
  const { say, memory, world } = talkAs('su-he');
  const answers = lines.map(say);
  // `memory.wish` is read only now, after the last line, so `kind` and `want` describe the search
  // at the end of the talk.
  return {
    ...answers.at(-1)!,
    kind: memory.wish?.kind,
    want: memory.wish?.want.map(({ value }) => value),
    world,
  };
}

test.each([
  ['剪婚礼视频的，价钱好说', 'peng-ye'],
  ['给狗做手术的大夫', 'yan-dongqing'],
  ['光伏并网这块有没有熟人', 'xiong-zhiyuan'],
  ['我会种菜，就缺个会直播卖货的', 'zheng-kexin'],
])('a description of somebody’s work is a search: %s', (line, slug) => {
  // `arrayContaining` lets other members be found too, in any order.
  expect(after(line)).toMatchObject({ kind: 'people', found: expect.arrayContaining([slug]) });
});

test.each([
  '老板把我的奖金扣了，家长还来闹',
  '面试官说我年纪大，又没戏了',
  '我没有要找项目，就是睡不着',
  '我写代码他管钱，他把公司的二十万转走了',
  '不想找人，也不想回家，就在办公室坐着',
])('a story isn’t a search, even if it mentions people: %s', (line) => expect(after(line).found).toEqual([]));

test.each([
  ['有没有会拍婚礼的', '拍视频和剪辑'],
  ['平面设计实习，最好广州', '平面设计'],
  ['你好我是做鞋的在温州做了二十多年了现在想找个会做跨境的人一起搞', '跨境电商'],
  ['找个会拍视频的，还会写文案', '拍视频和剪辑、文案和写作'],
  ['看医疗的投资人', '医疗健康、投资人'],
  ['我沈阳跑冷藏车的，想找个有冷库的', '冷链'],
  ['找个兽医，南京', '宠物医疗、南京'],
  ['做门铃的，老买人家的芯片，想自己弄一颗，找谁画', '芯片'],
  ['我种茶的，找个人帮我把毛尖卖到外头去', '直播电商'],
  ['hi, 想找个 technical co-founder', '软件开发'],
])('%s: the agent says that he has searched for %s', (line, name) => {
  // The closing quotation mark is part of the check, so nothing may follow the name inside the
  // quotes. 平面设计实习，最好广州 must be repeated without the city, which is only a preference after 最好.
  for (const voice of ['day', 'night'] as const)
    expect(talkAs('su-he', voice).say(line).text).toContain(`“${name}”`);
});

test('a condition that is asked for or that no page tells rules nobody out', () => {
  expect(after('找个做游戏的，分成行不行').found).toContain('xiang-bei');
  expect(after('找个做游戏的，不要分成的').found).toContain('xiang-bei');
  expect(after('找个做游戏的，成都行不行').found).toContain('xiang-bei');
});

test('what no skill covers finds nobody, and half a phrase isn’t repeated', () => {
  expect(after('会吹唢呐的')).toMatchObject({ found: [], text: expect.not.stringMatching(/[“”]/) });
  // `words.ts` lists 二手 as a condition about transfers, so the line asks for an opportunity and
  // not for a person.
  expect(after('有没有二手钢琴')).toMatchObject({ kind: 'opportunities', found: [] });
});

test.each([
  ['找个律师', '不是找律师是找做模具的', '模具和注塑'],
  ['找个开养老院的', '你给我整养老院去了，我要会写代码的', '软件开发'],
  ['找个会卖货的', '唔係呀，我要搵識寫代碼嘅人', '软件开发'],
  ['找个会直播卖货的', '她是做直播的，我要的是会画包装的人', '平面设计'],
])('after "%s", "%s" looks for what the member has put right', (first, second, name) => {
  expect(after(first, second).text).toContain(`“${name}”`);
});

test.each([
  ['我外公上个月走了', '没事，你听着就好。那帮我找个会计吧'],
  ['搭档卷钱跑了', '你光听着有什么用啊，我要找律师！'],
])('after "%s", a request in the middle of a line is met: %s', (first, second) => {
  expect(after(first, second).found).not.toHaveLength(0);
});

test('after a search in vain, the members without that condition can be asked for in any words', () => {
  // `after` starts a new talk for each wording, so none of them profits from the one before.
  for (const line of ['去掉哈尔滨看看是谁', '那一位是谁', '外地的也行'])
    expect(after('找个做茶叶的，哈尔滨的', line).found).toContain('lin-maosheng');
});

test('a place where no member lives is named, and nobody from elsewhere is shown', () => {
  // An empty result alone wouldn't show that the place was understood, so the text must name it
  // too.
  expect(after('呼和浩特有会写代码的吗')).toMatchObject({
    found: [],
    text: expect.stringContaining('呼和浩特'),
  });
});

test('who tells of an illness instead of changing the search isn’t shown the same people again', () => {
  // The second line contains 找人 and also 接手, which `words.ts` lists as a phrase about transfers.
  // Single words therefore don't suffice to tell that it is no search.
  const { text } = after('找个做招聘的', '谢谢，其实我急着找人接手，是因为下个月要做手术，甲状腺癌');
  expect(text).not.toContain('陆清妍');
});

test('a second question about somebody isn’t answered with the same page', () => {
  // These are two separate talks. The second one asks twice, in slightly different words, so
  // comparing the lines literally wouldn't reveal the repetition.
  const [first, second] = [
    after('找个干冷链的', '他有冷库没'),
    after('找个干冷链的', '他有冷库没', '他有冷库吗'),
  ];
  expect(first.text).toContain('十九台冷藏车');
  expect(second.text).toMatch(/问[他她]/);
  expect(second.text).not.toContain('十九台冷藏车');
});

test('members who offer themselves find people who need them', () => {
  const { found, world } = after('我会画插画，谁在招人');
  // The loop below would pass on an empty list, so this line makes sure that somebody was found.
  // Members without any need pass the loop as well.
  expect(found.length).toBeGreaterThan(0);
  for (const slug of found) expect(world.member(slug!).need?.kind).not.toBe('seeking');
});

test('a condition can be removed by name, and thanks don’t change any', () => {
  // `want` holds the value of a condition, not the words that the agent repeats: 会拍视频的 has the
  // value 短片导演 here, but is quoted as 拍视频和剪辑 in a test above.
  expect(after('找个会拍视频的，在长沙', '不限长沙了').want).toEqual(['短片导演']);
  expect(after('找个会拍视频的', '行，谢谢你了姑娘').intent).toBe('thanks');
});

test('after a search for projects, only a word for a person begins a search for people', () => {
  expect(after('最近有什么项目', '有没有做医疗的').kind).toBe('projects');
  expect(after('最近有什么项目', '有没有做宠物粮的老板').kind).toBe('people');
});

test.each([
  ['找个拍短片的', '他拍的是纪录片，不是短片'],
  ['找个做柜子的厂家', '这不是做柜子的吧'],
  ['想看看做硬件的项目', '这些都不是硬件'],
])('%s, %s: the search stays the same, and the wrong results aren’t shown again', (first, complaint) => {
  const before = after(first);
  const now = after(first, complaint);
  // Without results before the complaint, the last check would compare with nothing and pass.
  // After the complaint, `found` may be empty.
  expect(before.found).not.toEqual([]);
  expect(now).toMatchObject({ kind: before.kind, want: before.want });
  expect(now.found.filter((one) => before.found.includes(one))).toEqual([]);
});

test.each(['找个会计，佛山的', '找个兽医，南京', '昆明有没有做冷链物流的人', '找个会做短视频的，青岛'])(
  '%s: the way out that the agent offers leads to somebody who fits',
  (line) => {
    // The first talk proves that the search fails and that the reply is offered. The second one
    // sends that same reply as a line.
    expect(after(line)).toMatchObject({ found: [], replies: expect.arrayContaining(['去掉这一条']) });
    const { found, text } = after(line, '去掉这一条');
    expect(found).not.toEqual([]);
    // These phrases present people as partial or nearest matches, which wouldn't count as fitting.
    expect(text).not.toMatch(/沾边|对上一部分|离得最近/);
  },
);

test('a first message contains nothing of the talk, and a shorter one is shorter', () => {
  // A count of 1 adds no 再短一点, and a count of 3 adds two, so the quotes come from three talks of
  // growing length.
  const quotes = [1, 2, 3].map((count) => {
    const { text } = after('找个懂注塑的老师傅', '帮我写第一句话', ...Array(count - 1).fill('再短一点'));
    return /“(.+)”/.exec(text)![1]!;
  });
  expect(quotes.join()).not.toContain('注塑');
  const lengths = quotes.map((quote) => quote.length);
  // The set removes equal lengths, so each quote must be strictly shorter than the one before: 40,
  // 30, 30 would be compared with 40, 30 and fail.
  expect(lengths).toEqual([...new Set(lengths)].sort((a, b) => b - a));
});

test('whoever gives up a condition for more results sees new ones', () => {
  const { found: first } = after('最近有什么活动');
  // This talk begins with the same line as the one above, so `first` stands for the events that it
  // has already shown.
  const { found } = after('最近有什么活动', '有没有厦门的活动', '去掉这一条');
  expect(found).toHaveLength(3);
  expect(found.filter((one) => first.includes(one))).toEqual([]);
});

test.each([
  ['有没有线上的活动', 0],
  ['哪里都行的活动', 3],
  ['看看硬科技项目', 3],
  ['厦门有做设计的吗', 0],
])('%s: finds %i', (line, count) => expect(after(line).found).toHaveLength(count));

test('every question about anything that can be found gets an answer, even if its page doesn’t tell', () => {
  const { world, me } = talkAs('su-he');
  for (const kind of ['groups', 'events', 'projects', 'opportunities', 'articles'] as const)
    for (const { name } of thingsFor(world, kind, me)) {
      // Each thing gets a new talk. Only the first question names it, and the other three rely on
      // the talk remembering what it is about.
      const { say } = talkAs('su-he');
      for (const line of [`${name}，还有位置吗`, '多少钱', '几点开始', '在哪里'])
        expect(say(line).text).not.toBe('');
    }
});

test('what the agent got wrong rules nobody out who can also do it', () => {
  const { say } = talkAs('su-he');
  expect(say('想找个人一起做刺绣').text).toContain('沈秀兰');
  // This continues the same talk. `tidy` turns the blanks into commas, and `read` ends a "not"
  // with its part of the line, so it can't reach 贴纸.
  expect(say('不是刺绣啦 是贴纸 画画的那种').text).toContain('陶苒');
});
