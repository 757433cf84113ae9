import type { JobDescriptionRecord } from '../../store/records/need';

type Need = Partial<JobDescriptionRecord>;

/** Returns a need's own title, or one made of its kind and role. */
export function needTitle({ title, type, role }: Need, prefix = ''): string {
  if (title) return prefix + title;
  if (type === 'hiring') return `${prefix}正在找${role || '合伙人'}`;
  if (type === 'seeking') return `${prefix}可以担任${role || '合伙人'}`;
  if (type === 'asset') return `${prefix}在找人接盘${role ?? ''}`;
  return `${prefix}合伙需求`;
}

const MONEY = /投资|资金|价格/;

/** Separates reward and money from the other tags, because the card shows them in places of their own. */
export function needTags(tags: Need['tags']): { plain: Tag[]; reward?: string; money?: string } {
  const all = Array.isArray(tags) ? tags.filter((tag): tag is Tag => typeof tag?.name === 'string') : [];
  const reward = all.find(({ name }) => name.includes('回报'))?.name;
  const money = all.find(({ name }) => MONEY.test(name))?.name;
  return {
    plain: all.filter(({ name }) => !name.includes('回报') && !MONEY.test(name)),
    reward: reward && (reward.split('：')[1] ?? reward),
    money: money?.replace(/可投资|转让价格/, '').replace('：', ''),
  };
}

type Tag = { name: string };
