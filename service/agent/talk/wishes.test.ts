/** @jest-environment node */
import { talkAs } from '../../../test/host';

/** Sends these lines one after the other and returns what the last one led to. */
function after(...lines: string[]) {
  const { say, memory, world } = talkAs('su-he');
  const answers = lines.map(say);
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
  expect(after(line)).toMatchObject({ kind: 'people', found: expect.arrayContaining([slug]) });
});

test.each(['老板把我的奖金扣了，家长还来闹', '面试官说我年纪大，又没戏了'])(
  'a story isn’t a search, even if it mentions people: %s',
  (line) => expect(after(line).found).toEqual([]),
);

test('the agent names a skill or goods that nobody has, and doesn’t praise others for them', () => {
  expect(after('会吹唢呐的')).toMatchObject({ found: [], text: expect.stringContaining('唢呐') });
  expect(after('有没有二手钢琴')).toMatchObject({ kind: 'opportunities', found: [] });
  expect(after('会双语的主持人').text).toMatch(/双语/);
});

test('members who offer themselves find people who need them', () => {
  const { found, world } = after('我会画插画，谁在招人');
  expect(found.length).toBeGreaterThan(0);
  for (const slug of found) expect(world.member(slug!).need?.kind).not.toBe('seeking');
});

test('a condition can be removed by name, and thanks don’t change any', () => {
  expect(after('找个会拍视频的，在长沙', '不限长沙了').want).toEqual(['短片导演']);
  expect(after('找个会拍视频的', '行，谢谢你了姑娘').intent).toBe('thanks');
});

test('after a search for projects, only a word for a person begins a search for people', () => {
  expect(after('最近有什么项目', '有没有做医疗的').kind).toBe('projects');
  expect(after('最近有什么项目', '有没有做宠物粮的老板').kind).toBe('people');
});
