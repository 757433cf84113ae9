/** @jest-environment node */
import { uploadEventForm } from '../src/store/actions/eventActions';
import { fetchForms, fetchSourcesList } from '../src/store/actions/homeActions';
import { createIdea } from '../src/store/actions/ideaActions';
import { fetchProfileIdeas } from '../src/store/actions/profileActions';
import { ideaBody } from '../test/bodies';
import { startAs } from '../test/service';
import { content } from './content';
import { LIMITS } from './limits';
import { allowed, use } from './uses';
import { type Member, World } from './world';

const world = new World();

/** Returns how often the member can still do it today. */
function left(member: Member, what: 'introductions' | 'friends') {
  let times = 0;
  // Carries out the uses in order to count them, so the allowance is spent afterwards and a second
  // call gives 0 unless the limit has risen.
  for (; allowed(world, member, what); times++) use(world, member, what);
  return times;
}

test.each(['introductions', 'friends'] as const)(
  'the verification and a membership allow more %s',
  (what) => {
    const me = world.member('chen-muye');
    // Holds for a member who starts unverified, without a membership and without a use today: 3
    // introductions or 5 friends.
    expect(left(me, what)).toBe(LIMITS[what].user);
    expect(() => use(world, me, what)).toThrow();
    me.verified.realname = 'approved';
    // The allowance of the kind before is spent, so a count above 0 means that the new kind allows
    // more.
    expect(left(me, what)).toBeGreaterThan(0);
    me.vip = true;
    expect(left(me, what)).toBeGreaterThan(0);
    // The second run takes the same member from the shared `world` and needs them without
    // verification and membership again.
    Object.assign(me, { vip: false, verified: { ...me.verified, realname: 'none' } });
  },
);

const first = { paginate: { page: 1, per: 10 } };

test('every entrance offers a further project exactly as long as the membership allows one', async () => {
  const { send, world } = await startAs('he-jingchuan');
  const me = world.member('he-jingchuan');
  const offers = async () => ({
    own: (await send(fetchProfileIdeas(first))).alertTextOnNewIdea,
    menu: (await send(fetchForms({ type: 'idea' }))).forms.map(({ type }) => type),
  });
  // Creates `count` projects and checks before each that both entrances offer one. Then neither
  // may, and a refused creation must give the same text as the member's own list. Returns that
  // text.
  async function fill(count: number) {
    for (let made = 0; made < count; made++) {
      // `toEqual` ignores undefined properties, so leaving out `own` demands that there is no
      // text.
      expect(await offers()).toEqual({ menu: ['idea_create_form', 'recruit_create_form'] });
      await send(createIdea({ idea: { ...ideaBody.idea, title: `${count} ${made}` } }));
    }
    const { own, menu } = await offers();
    expect(menu).toEqual(['vip_remind', 'recruit_create_form']);
    await expect(send(createIdea(ideaBody))).rejects.toMatchObject({ status: 422, body: { info: own } });
    return own;
  }
  expect(await fill(LIMITS.projects.user)).toContain(`${LIMITS.projects.vip} 个`);
  me.vip = true;
  // One project was made before, so 5 - 1 = 4 more reach the limit. The text then must not advise
  // opening a membership, which the member has.
  expect(await fill(LIMITS.projects.vip - LIMITS.projects.user)).not.toContain('开通');
  me.verified.realname = 'none';
  await expect(send(createIdea(ideaBody))).rejects.toMatchObject({ body: { info: (await offers()).own } });
});

test('only paying members can open groups, and no more than promised', async () => {
  const { send, world } = await startAs('chen-muye');
  const { event_id } = await send(fetchSourcesList(first));
  const open = () => send(uploadEventForm(event_id!, [{ title: '群名称', answer: '夜班的人' }]));
  // The limit without a membership is 0, so even the first group is refused.
  await expect(open()).rejects.toMatchObject({ status: 422 });
  world.member('chen-muye').vip = true;
  for (let made = 0; made < LIMITS.groups.vip; made++) await open();
  await expect(open()).rejects.toMatchObject({ status: 422 });
});

test('the texts contain the real limits', () => {
  const page = JSON.stringify(content.service.membership_page);
  expect(page).toContain(`每天 ${LIMITS.introductions.vip} 次`);
  // No reference such as `{friends.vip}` may be left unreplaced.
  expect(page).not.toMatch(/\{\w+\.\w+\}/);
});
