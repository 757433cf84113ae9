import { dayText } from '../src/shell/commonUtils/dayText';
import { content } from './content';
import { limitOf } from './limits';
import { Refusal } from './route';
import type { Member, World } from './world';

// Counts uses of what members may only do a limited number of times per day.

/** The messages for members who have reached a limit. */
const REFUSALS = {
  introductions: '今日极速联系次数已达上限',
  friends: '今日添加好友次数已达上限',
  moments: content.service.prompts.moment_needs_vip,
  needs: content.service.compose.vip_remind.title,
  refreshes: '今天已经刷新过了，明天再来吧',
};

type Limited = keyof typeof REFUSALS;

const noUses = () => new Map<string, number>();

/** `of` is the id of the project that is refreshed. */
const today = (world: World, member: Member, what: Limited, of?: number) =>
  [member.id, what, of, dayText(world.now())].join(' ');

export const allowed = (world: World, member: Member, what: Limited, of?: number): boolean =>
  (world.table(noUses).get(today(world, member, what, of)) ?? 0) < limitOf(member, what);

/** Counts one use. Fails if the limit is reached. */
export function use(world: World, member: Member, what: Limited, of?: number) {
  if (!allowed(world, member, what, of)) throw new Refusal(422, { info: REFUSALS[what] });
  const uses = world.table(noUses);
  const key = today(world, member, what, of);
  uses.set(key, (uses.get(key) ?? 0) + 1);
}

/** Raises today's limit by `count`. */
export function allowMore(world: World, member: Member, what: Limited, count: number) {
  const uses = world.table(noUses);
  const key = today(world, member, what);
  uses.set(key, (uses.get(key) ?? 0) - count);
}
