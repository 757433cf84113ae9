import { allowMore } from '../limits';
import { prolongVip, standing } from '../standing';
import type { Member, World } from '../world';
import { giveCoupon } from './coupons';

/** Gives what a reward names: "VIP会员 15 天", "置顶卡 1 张", "直通车 1 天", "优惠券 10 元", "极速联系 10 次". */
export function grant(world: World, member: Member, reward: string) {
  const [, what, number] = /^(\S+) (\d+)/.exec(reward) ?? [];
  const count = Number(number);
  if (what === 'VIP会员') prolongVip(world, member, count);
  if (what === '置顶卡') standing(world, member).topCards += count;
  if (what === '直通车') standing(world, member).trainDays += count;
  if (what === '优惠券') giveCoupon(world, member, count);
  if (what === '极速联系') allowMore(world, member, 'introductions', count);
}
