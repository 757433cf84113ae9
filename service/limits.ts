import type { ViewerRole } from '../src/store/records/member';
import { content } from './content';
import { Refusal } from './route';
import { day } from './show';
import type { Member, World } from './world';

/** How often members may do something in one day; `refreshes` counts for each project. */
const DAILY = {
  introductions: { free: 3, vip: 20, refusal: '今日极速联系次数已达上限' },
  friends: { free: 5, vip: 30, refusal: '今日添加好友次数已达上限' },
  moments: { free: 3, vip: 10, refusal: content.service.prompts.moment_needs_vip },
  needs: { free: 1, vip: 3, refusal: content.service.compose.vip_remind.title },
  refreshes: { free: 1, vip: 1, refusal: '今天已经刷新过了，明天再来吧' },
};

type Limited = keyof typeof DAILY;

const noUses = () => new Map<string, number>();

const today = (world: World, member: Member, what: Limited, of?: number) =>
  [member.id, what, of, day(world.now())].join(' ');

export function allowed(world: World, member: Member, what: Limited, of?: number): boolean {
  const limit = DAILY[what][member.vip ? 'vip' : 'free'];
  return (world.table(noUses).get(today(world, member, what, of)) ?? 0) < limit;
}

/** Counts one use, or refuses it. */
export function use(world: World, member: Member, what: Limited, of?: number) {
  if (!allowed(world, member, what, of)) throw new Refusal(422, { info: DAILY[what].refusal });
  const uses = world.table(noUses);
  const key = today(world, member, what, of);
  uses.set(key, (uses.get(key) ?? 0) + 1);
}

/** Allows so many more today. */
export function allowMore(world: World, member: Member, what: Limited, count: number) {
  const uses = world.table(noUses);
  const key = today(world, member, what);
  uses.set(key, (uses.get(key) ?? 0) - count);
}

/** Which texts about limits the member reads. */
export const roleOf = (member: Member): ViewerRole =>
  member.vip ? 'vip' : member.verified.realname === 'approved' ? 'verified' : 'user';
