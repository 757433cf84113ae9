/** @jest-environment node */
import * as events from '../src/store/actions/eventActions';
import * as ideas from '../src/store/actions/ideaActions';
import * as missions from '../src/store/actions/missionActions';
import * as own from '../src/store/actions/profileActions';
import * as recruits from '../src/store/actions/recruitActions';
import { eventBody, recruitBody } from '../test/bodies';
import { sample, startAs, startService } from '../test/service';
import { meetups } from './events/meetups';

/**
 * Asks for up to 50 rows at once, since the checks of the list below see only the rows of the page
 * that was fetched.
 */
const all = { paginate: { page: 1, per: 50 } };

test('a changed project is hidden until its review has ended, a deleted one permanently', async () => {
  const { send, other, reviewed } = await startAs();
  const id = sample.project('pai-chan-zhu-shou').id;
  const { data } = await send(ideas.fetchIdeaDetail(id));
  const { detail } = data!;
  // Sends back the detail that was just read, with another title and without `bp`, so the other
  // fields keep valid values.
  const changed = await send(
    own.updateIdeaData({ idea: { ...detail, title: '夜班助手', bp: undefined } }, id),
  );
  expect(changed.data).toMatchObject({ id, title: '夜班助手', status: 'pending' });
  // The sender still got the changed project in the answer above, so the 404 shows that it is
  // hidden from others and not gone.
  await expect(other(ideas.fetchIdeaDetail(id))).rejects.toMatchObject({ status: 404 });
  reviewed();
  expect((await other(ideas.fetchIdeaDetail(id))).data!.detail.title).toBe('夜班助手');

  // Fetches the list anew on each call, so that it can be compared before and after the deletion.
  const listed = async () => (await send(own.fetchProfileIdeas(all))).data!.map((row) => row.title);
  const rejected = sample.project('zao-bao');
  // Without this check, the last one would also pass if the project had never been in the list.
  expect(await listed()).toContain(rejected.title);
  await send(own.deleteIdea(rejected.id));
  expect(await listed()).not.toContain(rejected.title);
});

test('a changed event and a changed listing are public again after their review', async () => {
  const { send, other, reviewed } = await startAs();
  const event = sample.event('jia-meng-da-hui').id;
  const listing = sample.listing('zhao-pai-chan').id;
  // These are only the actions. Nothing is requested until `other` gets them in the loop below,
  // after both changes were sent.
  const hidden = [events.fetchEventDetail(event), recruits.fetchRecruitDetail(listing)];
  await send(events.updateEvent(event, { ...eventBody, title: '看厂' }));
  await send(recruits.updateRecruit(listing, recruitBody, true));
  // Has to run before `reviewed()`, which ends both reviews and makes the two pages public again.
  for (const read of hidden) await expect(other<object>(read)).rejects.toMatchObject({ status: 404 });
  reviewed();
  expect((await other(events.fetchEventDetail(event))).data).toMatchObject({ title: '看厂', can_rsvp: true });
  expect((await other(recruits.fetchRecruitDetail(listing))).data).toMatchObject({ bottom_action: 'apply' });
});

test('participants can still see an event while its changes are being reviewed', async () => {
  const { as, world } = await startService();
  // Looks for an event without a price that still takes registrations, so the test depends on no
  // particular sample.
  const meetup = meetups(world).find(({ status, price }) => status === 'recruiting' && !price)!;
  // The host is taken from the event that was found. The "!" in the calls below is there for the
  // type checker, which can't tell that the array has three entries.
  const [guest, host, stranger] = ['chen-muye', meetup.host.slug, 'he-jingchuan'].map((slug) => as(slug));
  // Writes to the service's own table, which makes the guest the only participant. The stranger is
  // therefore certain not to be one.
  meetup.registrants = [{ member: world.member('chen-muye'), answers: [] }];
  await host!(events.updateEvent(meetup.id, { ...eventBody }));
  // `reviewed` is never called in this test, so the change is still pending for both reads.
  expect((await guest!(events.fetchEventDetail(meetup.id))).data).toMatchObject({ status: 'pending' });
  await expect(stranger!(events.fetchEventDetail(meetup.id))).rejects.toMatchObject({ status: 404 });
});

test('a task is rewarded after the review of its proof', async () => {
  const { send, reviewed } = await startAs('chen-muye');
  await send(missions.uploadMission(92005, { image: 'http://a/1.png' }));
  const menu = async () => (await send(own.fetchProfileData())).data!;
  // Read before the review ends, so that the membership seen afterwards can only come from the
  // reviewed proof and not from the upload.
  expect((await menu()).user.is_vip).toBe(false);
  reviewed();
  expect((await menu()).user.is_vip).toBe(true);
  expect((await send(missions.fetchDetail(92005))).data).toMatchObject({ status: 'rewarded' });
});
