/** @jest-environment node */
import { postArticle } from '../src/store/actions/articleActions';
import { createIdea } from '../src/store/actions/ideaActions';
import { fetchProfileIdeas, retopUser } from '../src/store/actions/profileActions';
import { ideaBody } from '../test/bodies';
import { sample, startService } from '../test/service';
import { posts } from './projects/posts';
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

test('an article is only published once, even if the app restarts before the answer arrives', async () => {
  const { as, world } = await startService();
  const publish = (body: string) => postArticle({ title: '开店第一年', body, is_draft: false });
  await as('lin-zhixia', 'a')(publish('<p>押金要写清楚</p>'));
  await as('lin-zhixia', 'b')(publish('<p>押金要写清楚</p>'));
  await as('lin-zhixia', 'c')(publish('<p>押金也要写清楚</p>'));
  expect(posts(world).filter(({ article }) => article?.title === '开店第一年')).toHaveLength(2);
});
