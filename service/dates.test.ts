/** @jest-environment node */
import * as events from '../src/store/actions/eventActions';
import * as homeActions from '../src/store/actions/homeActions';
import * as ideas from '../src/store/actions/ideaActions';
import { retopIdea } from '../src/store/actions/profileListActions';
import { ideaBody } from '../test/bodies';
import { sample, startAs, startService } from '../test/service';
import { lineOfTheDay } from './discovery/greeting';
import { meetups } from './events/meetups';
import type { Call } from './route';
import { World } from './world';

// The sample events must make sense on whichever day and hour the service starts.

const starts = [20, 21, 22, 23, 24, 25, 26].map((day) => `2026-12-${day}T09:00`);

// The seven December starts are consecutive days, so each weekday is the starting day once. The
// others add the last minute of a year, a leap day and an evening. Without a zone suffix, these
// strings are read as local time.
test.each([...starts, '2026-12-31T23:59', '2028-02-29T00:00', '2027-03-27T19:30'])(
  'the status and weekday of the sample events are right if the service starts at %s',
  (start) => {
    const now = new Date(start).getTime();
    for (const { title, text, status, start, end } of meetups(new World(now))) {
      const states =
        now < start.getTime() ? ['recruiting', 'pending', 'rejected', 'cancelled'] : ['happening'];
      // The title stands on both sides so that a failure names the event. The received list holds
      // the states allowed at `now`, and the event's own status has to be among them.
      expect([title, now >= end.getTime() ? ['finished'] : states]).toEqual([
        title,
        expect.arrayContaining([status]),
      ]);
      const [, named] = /周([一二三四五六日])/.exec(title) ?? /原定周(.)/.exec(text) ?? [];
      // `getDay()` counts from 0 for Sunday, hence 日 comes first: a start on a Wednesday gives 3
      // and 三. Events that name no weekday are passed over.
      if (named) expect([title, '日一二三四五六'[start.getDay()]]).toEqual([title, named]);
    }
  },
);

test('an event begins and ends at its time: participants can then check in, and later write a review', async () => {
  const { as, world } = await startService();
  const send = as('chen-muye');
  const id = sample.event('zou-jin-ban-jin-chang').id;
  const { start, end } = meetups(world).find((one) => one.id === id)!;
  const read = async () => (await send(events.fetchEventDetail(id))).data;
  // Turns the gap into hours and adds 0.01, which is 36 seconds, so the clock lands just past the
  // boundary. For an event 2 hours ahead, the skip is 2.01.
  const skipTo = (time: Date) => world.skip((time.getTime() - world.now().getTime()) / 3_600_000 + 0.01);

  await expect(send(events.eventCheckIn(id, `KM-${id}`))).rejects.toMatchObject({ status: 422 });
  skipTo(start);
  expect(await read()).toMatchObject({ status: 'happening', button: { type: 'checkin' }, actions: [] });
  skipTo(end);
  expect(await read()).toMatchObject({ status: 'finished', button: { type: 'review' } });
});

test('what happens after weeks of running is dated then, and nobody is online from before', async () => {
  const { world, send, other, reviewed } = await startAs('lin-zhixia');
  const me = world.member('lin-zhixia');
  // `counts` needs no more of the call than `world` and `me`. A line whose number is 0 is dropped,
  // so '' means that nobody else is online.
  const online = () => lineOfTheDay({ world, me } as Call, ['{online}']);
  expect(Number(online())).toBeGreaterThan(1);
  world.skip(20 * 24);
  expect(online()).toBe('');

  const [project] = world.projects.filter(({ owner, state }) => owner === me.slug && state === 'accepted');
  await send(retopIdea(project!.id));
  await send(ideas.createIdea(ideaBody));
  reviewed();
  const rows = (await other(ideas.fetchIdeaList({ paginate: { page: 1, per: 2 } }))).data;
  expect(rows).toEqual([
    expect.objectContaining({ title: ideaBody.idea.title, created_at: '刚刚', last_accessed_at: '刚刚' }),
    expect.objectContaining({ id: project!.id, created_at: '刚刚' }),
  ]);
  const club = world.clubs.find(({ hosts }) => hosts.includes(me.slug))!;
  expect(await send(events.composeGroupNotice(club.id, '周五见'))).toMatchObject({
    last_broadcasted_at: '刚刚',
  });
  world.skip(1);
  expect(await other(homeActions.fetchUserDetail(me.id))).toMatchObject({
    data: { last_accessed_at: '1小时前' },
  });
  // One hour is still inside the two-hour window for being online, and `me` is not counted, so the
  // 1 is another member.
  expect(online()).toBe('1');
});
