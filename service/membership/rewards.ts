import { prolongVip, standing } from '../standing';
import { allowMore } from '../uses';
import type { Member, World } from '../world';
import { giveCoupon } from './coupons';

const gifts: Record<string, (world: World, member: Member, count: number) => void> = {
  VIP会员: prolongVip,
  置顶卡(world, member, count) {
    standing(world, member).topCards += count;
  },
  直通车(world, member, count) {
    standing(world, member).trainDays += count;
  },
  优惠券: giveCoupon,
  极速联系: (world, member, count) => allowMore(world, member, 'introductions', count),
};

/**
 * Gives the member a reward that is written as text, such as "VIP会员 15 天". Returns false if the text isn't
 * understood.
 */
export function grant(world: World, member: Member, reward: string): boolean {
  const [, what = '', number] = /^(\S+) (\d+)/.exec(reward) ?? [];
  const give = Object.hasOwn(gifts, what) ? gifts[what] : undefined;
  give?.(world, member, Number(number));
  return !!give;
}
