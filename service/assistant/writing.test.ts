/** @jest-environment node */
import { chats } from '../chat/chats';
import { type Member, World } from '../world';
import { circles } from './circles';
import { desk } from './desks';
import { reply } from './writing';

/**
 * Sets up a fresh world, so tests share no state, while calls of `say` on one result continue the
 * same conversation. It calls `reply` directly, without routes or tasks, and returns the last
 * message on the desk.
 */
function talk(about: Partial<Member> = {}) {
  const world = new World();
  const me = Object.assign(world.member('he-jingchuan'), about);
  const { messages } = desk(world, me);
  return {
    say(body: string) {
      reply(world, me, { id: 0, at: world.now(), by: me, body, attachments: [] });
      return messages.at(-1)!.body;
    },
    drafts: () => circles(world).all.filter(({ owner, status }) => owner === me && status === 'draft'),
  };
}

test.each([
  ['帮我找做咖啡供应链的人，在云南', 'need', '找人：做咖啡供应链的人', ['在云南']],
  ['想找个懂电商的合伙人', 'need', '找人：懂电商的合伙人', []],
  ['我缺个会拍短视频的人', 'need', '找人：会拍短视频的人', []],
  [
    '想找个剪辑，同城的，不然面基太麻烦，最好有自己的相机',
    'need',
    '找人：剪辑',
    ['同城的', '最好有自己的相机'],
  ],
  ['我能帮别人看账', 'offer', '我能帮别人看账', []],
  ['我会一点剪视频，想加入一个项目', 'offer', '我会一点剪视频', []],
])('%s: the notice says only that', (line, kind, title, conditions) => {
  const { say, drafts } = talk();
  say(line);
  // The array must match in length, too, so a second draft would fail the test.
  expect(drafts()).toMatchObject([{ kind, title, description: line, conditions }]);
});

test('whoever joins a circle quotes only what its notice says', () => {
  const world = new World();
  const notice = { title: '找人：懂仓储', description: '懂仓储的，尽快', conditions: [], about: '*' };
  const circle = circles(world).add(world.member('he-jingchuan'), { kind: 'need', ...notice });
  for (const person of world.members) circles(world).join(circle, person);
  chats(world).close();
  // A message without a quotation gives null, which counts as no quotes.
  const quotes = circle.messages.flatMap(({ body }) => body.match(/“[^”]+”/g) ?? []);
  // The set merges repeated quotes, and it also fails if nobody quotes anything.
  expect(new Set(quotes)).toEqual(new Set(['“尽快”']));
});

test('a circle has the conditions of its own search and none of an earlier one', () => {
  const { say, drafts } = talk();
  say('想找个会做小程序的技术，苏州的，先兼职');
  // Short enough to refine the search before it. Its city replaces 苏州, so 苏州的 is dropped, 先兼职 is
  // kept, and the new condition comes first.
  say('要杭州的');
  // Asks for another role, so it starts a second draft without the old conditions.
  say('我需要一个律师帮我看投资协议');
  expect(drafts()).toMatchObject([
    { description: '想找个会做小程序的技术，苏州的，先兼职\n要杭州的', conditions: ['要杭州的', '先兼职'] },
    { conditions: [] },
  ]);
});

test('for a published circle, new conditions are only proposed, and the reply names the button that shows them', () => {
  const { say, drafts } = talk();
  say('帮我找一位做小程序的技术合伙人，先兼职');
  const [circle] = drafts();
  // Any status but draft makes `offerCircle` propose changes instead of applying them.
  circle!.status = 'active';
  // Leaving out 先兼职 doesn't remove it, because this line starts no refinement. The conditions stay
  // equal, so nothing is proposed.
  expect(say('帮我找一位做小程序的技术合伙人')).not.toContain('核对');
  expect(say('要苏州的')).toContain('AI整理了圈子更新建议 · 核对');
});

test.each([
  '老婆说我天天陪创业者不陪她',
  '最近看了五个项目，一个都没投出去',
  '怎么把合伙圈关掉',
  '你们收费吗',
])('%s: makes no circle', (line) => {
  const { say, drafts } = talk();
  say(line);
  expect(drafts()).toEqual([]);
});

test('only people with the skill are named, and the assistant says when there are no more', () => {
  const { say, drafts } = talk();
  say('我需要一个懂仓储的行业合伙人，在苏州，每周能来三天');
  expect(drafts()[0]!.conditions).toEqual(['在苏州', '每周能来三天']);
  expect(say('看看谁合适')).toContain('叶清和');
  // The first answer marked its person as shown, so nobody is left. The pattern accepts more than
  // one wording.
  expect(say('还有别人吗')).toMatch(/都说到了|没有别的人/);
});

test('a baker who wants to sell online is told about the seller with a live shop', () => {
  // These fields replace the member's own, because the line below names neither a trade nor online
  // selling.
  const { say } = talk({ industry: '消费零售', sub_industry: '餐饮', wanted: ['电商运营', '社群运营'] });
  say('我需要一个会卖东西的');
  expect(say('看看谁合适')).toContain('郑可昕');
});

test.each([
  ['我开了家面包店，想找人帮我在网上卖', '郑可昕'],
  ['想找个懂电商的合伙人', '郑可昕'],
  ['我缺个管账的', '赖俊杰'],
])('%s: %s can do that', (line, name) => {
  const { say } = talk();
  say(line);
  // This question names no skill, so the answer has to come from the wish that the first line left
  // in memory.
  expect(say('看看谁合适')).toContain(name);
});

test('asking for somebody else gets another name', () => {
  const { say } = talk();
  say('我想找个懂财务的合伙人');
  // The order matters, since each answer excludes the people named before it.
  const named = ['看看谁合适', '还有别的人吗', '换一位'].map(say);
  expect(new Set(named).size).toBe(3);
});

test('a life in danger comes before the help about circles', () => {
  const { say } = talk();
  expect(say('没有人邀请我，我不想活了')).toContain('12356');
  // Sent in the same conversation, so the danger in the line before still counts.
  expect(say('没人管我')).toMatch(/12356/);
});
