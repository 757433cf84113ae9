/** @jest-environment node */
import { postArticle } from '../src/store/actions/articleActions';
import { uploadEventForm } from '../src/store/actions/eventActions';
import { createIdea } from '../src/store/actions/ideaActions';
import { fetchProfileIdeas, retopUser } from '../src/store/actions/profileActions';
import { ideaBody } from '../test/bodies';
import { sample, startService } from '../test/service';
import { meetups } from './events/meetups';
import { posts } from './projects/posts';
import { standing } from './standing';

// The tests of the single requests cover that a repeated or edited one counts once. These cover the rest.

const me = sample.member('lin-zhixia').id;
/**
 * Only the title varies between attempts, so it alone decides whether two requests have the same
 * content.
 */
const publish = (title: string) => createIdea({ idea: { ...ideaBody.idea, title } });

/** Each attempt is the title of a project, after the number of the form and of its changes. */
test.each<[string, string[], string[]]>([
  ['sent twice', ['a/0 一', 'a/0 一'], ['一']],
  ['from two forms, also in two windows', ['a/0 一', 'b/0 一'], ['一', '一']],
  ['changed after a lost answer', ['a/0 一', 'a/1 二'], ['二']],
  ['changed and changed back', ['a/0 一', 'a/1 二', 'a/2 一'], ['一']],
  ['the first attempt arrives after the changed one', ['a/1 二', 'a/0 一'], ['二']],
  ['the change is refused, and corrected', ['a/0 一', 'a/1 ', 'a/2 三'], ['三']],
  ['the first attempt is refused', ['a/0 ', 'a/1 二'], ['二']],
  ['from an app that doesn’t count the changes', ['a 一', 'a 二'], ['二']],
])('a project is %s', async (_, attempts, titles) => {
  // Each case gets its own service, so neither projects nor remembered answers carry over from the
  // case before.
  const { as, world } = await startService();
  for (const attempt of attempts) {
    // 'a/1 二' becomes the key 'a/1' and the title '二', while 'a/0 ' has an empty title, which must
    // be refused. In 'a 一' the key has no count, which `Repeats` reads as 0 changes. The second
    // attempt is then not older than the first, so its new content is carried out.
    const [number, title = ''] = attempt.split(' ');
    const sent = as('deng-kai', number)(publish(title));
    // Waits for one attempt before sending the next, so the order in the table is the order of
    // arrival.
    await (title ? sent : expect(sent).rejects.toMatchObject({ status: 422 }));
  }
  // The pattern also accepts an empty title, so a project left behind by a refused attempt would
  // make the comparison fail.
  const own = world.projects.map(({ title }) => title).filter((title) => /^[一二三]?$/.test(title));
  expect(own.sort()).toEqual(titles);
});

// Both members use the key 'a' with the same content. Their projects stay separate because the
// member's id is part of what identifies a form.
test('members don’t share their numbers, and attempts that run at the same time count once', async () => {
  const { as } = await startService();
  const [send, other] = [as('deng-kai', 'a'), as('qin-yu', 'a')];
  // The two equal requests are started without waiting in between, so the second has to share the
  // answer of one that may still be running.
  await Promise.all([send(publish('一')), send(publish('一')), other(publish('一'))]);
  const titles = async (one: typeof send) =>
    (await one(fetchProfileIdeas({ paginate: { page: 1, per: 50 } })))
      .data!.map(({ title }) => title)
      .filter((title) => title === '一');
  expect(await titles(send)).toEqual(['一']);
  expect(await titles(other)).toEqual(['一']);
});

test('a registration that is sent again with other answers is one registration with the new ones', async () => {
  const { as, world } = await startService();
  const event = sample.event('yang-ji-zhi-ye').id;
  const answers = (answer: string) => [{ title: '称呼', answer }];
  await as('lin-zhixia', 'a/0')(uploadEventForm(event, answers('小林')));
  // The number 'a' stays and the count rises from 0 to 1, which marks a change of the same form
  // rather than a new one.
  await as('lin-zhixia', 'a/1')(uploadEventForm(event, answers('林知夏')));
  const { registrants } = meetups(world).find(({ id }) => id === event)!;
  const own = registrants.filter(({ member }) => member.id === me);
  // `toMatchObject` also compares the length of an array, so a second registration would fail
  // here.
  expect(own).toMatchObject([{ answers: answers('林知夏') }]);
});

test('a refused request can succeed when it is repeated', async () => {
  const { as, world } = await startService();
  // This is the object that the service itself reads, so setting `topCards` below changes what the
  // next request finds.
  const paid = standing(world, world.member('lin-zhixia'));
  const send = as('lin-zhixia', 'a');
  paid.topCards = 0;
  await expect(send(retopUser(me, true))).rejects.toMatchObject({ status: 422 });
  // The key and the content stay the same from here on. The request can only succeed because the
  // refused attempt was forgotten.
  paid.topCards = 3;
  await send(retopUser(me, true));
  // Gets the remembered answer, so 3 cards become 2 and not 1.
  await send(retopUser(me, true));
  expect(paid.topCards).toBe(2);
});

test('an article is only published once, even if the app restarts before the answer arrives', async () => {
  const { as, world } = await startService();
  const publish = (body: string) => postArticle({ title: '开店第一年', body, is_draft: false });
  await as('lin-zhixia', 'a')(publish('<p>押金要写清楚</p>'));
  // A restarted app has a new key, so `Repeats` can't recognise this attempt. The article has to
  // be found by its content instead. The third one differs in its body and counts as new, which
  // makes two in all.
  await as('lin-zhixia', 'b')(publish('<p>押金要写清楚</p>'));
  await as('lin-zhixia', 'c')(publish('<p>押金也要写清楚</p>'));
  expect(posts(world).filter(({ article }) => article?.title === '开店第一年')).toHaveLength(2);
});
