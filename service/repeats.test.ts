/** @jest-environment node */
import { createIdea } from '../src/store/actions/ideaActions';
import { fetchProfileIdeas, retopUser } from '../src/store/actions/profileActions';
import { ideaBody } from '../test/bodies';
import { sample, startService } from '../test/service';
import { standing } from './standing';

// The tests of the single requests cover that a repeated one counts once. These cover the exceptions.

const me = sample.member('lin-zhixia').id;
const publish = (title: string) => createIdea({ idea: { ...ideaBody.idea, title } });

test('a request only counts as repeated if member, content and idempotency key are the same, even while the first one is running', async () => {
  const { as } = await startService();
  const [send, other, anew] = [as('lin-zhixia', 'a'), as('qin-yu', 'a'), as('lin-zhixia', 'b')];
  await Promise.all([send(publish('一')), send(publish('一')), send(publish('二')), other(publish('一'))]);
  await anew(publish('一'));
  const titles = async (one: typeof send) =>
    (await one(fetchProfileIdeas({ paginate: { page: 1, per: 50 } })))
      .data!.map(({ title }) => title)
      .filter((title) => /^[一二]$/.test(title));
  expect((await titles(send)).sort()).toEqual(['一', '一', '二']);
  expect(await titles(other)).toEqual(['一']);
});

test('a refused request can succeed when it is repeated', async () => {
  const { as, world } = await startService();
  const paid = standing(world, world.member('lin-zhixia'));
  const send = as('lin-zhixia', 'a');
  paid.topCards = 0;
  await expect(send(retopUser(me, true))).rejects.toMatchObject({ status: 422 });
  paid.topCards = 3;
  await send(retopUser(me, true));
  await send(retopUser(me, true));
  expect(paid.topCards).toBe(2);
});
