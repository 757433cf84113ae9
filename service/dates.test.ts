/** @jest-environment node */
import * as events from '../src/store/actions/eventActions';
import { sample, startService } from '../test/service';
import { meetups } from './events/meetups';
import { World } from './world';

// The sample events must make sense on whichever day and hour the service starts.

const starts = [20, 21, 22, 23, 24, 25, 26].map((day) => `2026-12-${day}T09:00`);

test.each([...starts, '2026-12-31T23:59', '2028-02-29T00:00', '2027-03-27T19:30'])(
  'the status and weekday of the sample events are right if the service starts at %s',
  (start) => {
    const now = new Date(start).getTime();
    for (const { title, text, status, start, end } of meetups(new World(now))) {
      const states =
        now < start.getTime() ? ['recruiting', 'pending', 'rejected', 'cancelled'] : ['happening'];
      expect([title, now >= end.getTime() ? ['finished'] : states]).toEqual([
        title,
        expect.arrayContaining([status]),
      ]);
      const [, named] = /周([一二三四五六日])/.exec(title) ?? /原定周(.)/.exec(text) ?? [];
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
  const skipTo = (time: Date) => world.skip((time.getTime() - world.now().getTime()) / 3_600_000 + 0.01);

  await expect(send(events.eventCheckIn(id, `KM-${id}`))).rejects.toMatchObject({ status: 422 });
  skipTo(start);
  expect(await read()).toMatchObject({ status: 'happening', button: { type: 'checkin' }, actions: [] });
  skipTo(end);
  expect(await read()).toMatchObject({ status: 'finished', button: { type: 'review' } });
});
