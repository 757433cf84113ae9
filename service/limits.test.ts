/** @jest-environment node */
import { content } from './content';
import { LIMITS } from './limits';
import { use } from './uses';
import { World } from './world';

test('a verified member may do more than before, as the texts say', () => {
  const world = new World();
  const me = world.member('chen-muye');
  const useUp = (what: 'introductions' | 'friends') => {
    for (let times = 0; ; times++) {
      try {
        use(world, me, what);
      } catch {
        return times;
      }
    }
  };
  expect([useUp('introductions'), useUp('friends')]).toEqual([
    LIMITS.introductions.user,
    LIMITS.friends.user,
  ]);
  me.verified.realname = 'approved';
  expect(useUp('introductions')).toBeGreaterThan(0);
  expect(useUp('friends')).toBeGreaterThan(0);
});

test('texts name the limits that count', () => {
  const rows = JSON.stringify(content.service.membership_page);
  expect(rows).toContain(`每天 ${LIMITS.introductions.vip} 次`);
  expect(rows).not.toMatch(/\{\w+\.\w+\}/);
});
