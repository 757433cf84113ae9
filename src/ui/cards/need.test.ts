/*
 * Checks how a need's title is put together and how its tags are sorted for the card.
 */
import { needTags, needTitle } from './need';

// An empty role counts like a missing one: `hiring` with '' gives 正在找合伙人. The prefix also goes
// before a title of the need's own.
test.each([
  [{ type: 'hiring' }, '', '正在找合伙人'],
  [{ type: 'hiring', role: '' }, 'TA', 'TA正在找合伙人'],
  [{ type: 'seeking', role: '销售' }, '', '可以担任销售'],
  [{ type: 'asset' }, '', '在找人接盘'],
  [{ type: 'trade', role: '销售' }, '', '合伙需求'],
  [{ type: 'hiring', role: '销售', title: '一起做早餐车' }, 'TA', 'TA一起做早餐车'],
] as const)('the title of the need %j with the prefix "%s" is %s', (need, prefix, title) => {
  expect(needTitle(need, prefix)).toBe(title);
});

// In the first case 资金已到位 is also a money tag. It leaves the plain tags, but only the first match,
// 10 万以内, is returned.
test.each([
  [
    ['全职', '回报方式：期权：10%', '可投资：10 万以内', '杭州', '资金已到位'],
    { plain: ['全职', '杭州'], reward: '期权', money: '10 万以内' },
  ],
  [['转让价格：20 万'], { plain: [], money: '20 万' }],
  [['回报面议'], { plain: [], reward: '回报面议' }],
  [undefined, { plain: [] }],
])('separates the tags %j into facts, reward and money', (names, { plain, reward, money }: Parted) => {
  const tags = needTags(names?.map((name) => ({ name })));
  // `toEqual` treats a key that is undefined like a missing one, so the cases needn't name an
  // absent reward or money.
  expect(tags).toEqual({ plain: plain.map((name) => ({ name })), reward, money });
});

interface Parted {
  plain: string[];
  reward?: string;
  money?: string;
}
