/** @jest-environment node */
import { content } from './content';
import { LIMITS } from './limits';
import { allowed, use } from './uses';
import { type Member, World } from './world';

const world = new World();

/** Returns how often the member can still do it today. */
function left(member: Member, what: 'introductions' | 'friends') {
  let times = 0;
  for (; allowed(world, member, what); times++) use(world, member, what);
  return times;
}

test.each(['introductions', 'friends'] as const)(
  'the verification and a membership allow more %s',
  (what) => {
    const me = world.member('chen-muye');
    expect(left(me, what)).toBe(LIMITS[what].user);
    expect(() => use(world, me, what)).toThrow();
    me.verified.realname = 'approved';
    expect(left(me, what)).toBeGreaterThan(0);
    me.vip = true;
    expect(left(me, what)).toBeGreaterThan(0);
    Object.assign(me, { vip: false, verified: { ...me.verified, realname: 'none' } });
  },
);

test('the texts contain the real limits', () => {
  const page = JSON.stringify(content.service.membership_page);
  expect(page).toContain(`每天 ${LIMITS.introductions.vip} 次`);
  expect(page).not.toMatch(/\{\w+\.\w+\}/);
});
