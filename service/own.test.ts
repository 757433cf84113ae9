/** @jest-environment node */
import { fetchDraft, postArticle } from '../src/store/actions/articleActions';
import * as events from '../src/store/actions/eventActions';
import * as home from '../src/store/actions/homeActions';
import * as ideas from '../src/store/actions/ideaActions';
import * as missions from '../src/store/actions/missionActions';
import * as moments from '../src/store/actions/momentActions';
import * as own from '../src/store/actions/profileActions';
import * as recruits from '../src/store/actions/recruitActions';
import type { EventBody } from '../src/store/records/event';
import type { RecruitBody } from '../src/store/records/recruit';
import { sample, startService } from '../test/service';
import { meetups } from './events/meetups';
import { purchases } from './membership/prices';
import { experiences } from './profile/experiences';
import { needsOf } from './recruit/needs';
import { listings } from './recruit/recruits';
import { catchUp } from './reviews';

// Changes to the member's own profile, and purchases.

const all = { paginate: { page: 1, per: 50 } };
/**
 * Ids come from sample, while the tests change the world that start returns. That works because
 * both give the same records the same ids.
 */
const me = sample.member('lin-zhixia').id;

/** Returns requests as the first sample member and as another one, and a function that finishes all reviews. */
async function start(slug = 'lin-zhixia') {
  const { service, world, as } = await startService();
  return {
    world,
    send: as(slug),
    other: as('he-jingchuan'),
    // Hands catchUp a time one hour (3,600,000 ms) past the world's clock instead of waiting.
    // Whatever a test wants to see as pending must be read before this call.
    reviewed: () => catchUp(world, world.now().getTime() + 3_600_000),
    /** Returns the page that the browser shows at an address of the service. */
    visit: (address: string) => service.http.inject({ url: new URL(address).pathname }),
  };
}

test('others see a changed introduction, the chosen role and the public accounts', async () => {
  const { send, other } = await start();
  // The job has to exist first, because the profile refers to it by the id in this answer.
  const created = await send(
    own.createWorkExp({ company: '夜校', title: '讲师', start_year: 2025, end_year: 0, responsibility: '' }),
  );
  const profile = {
    bio: '周末教人算账',
    industry: '教育 职业教育',
    professional_experience_id: created.data!.id,
  };
  const saved = await send(own.updateUserBase({ user: { name: '林老师' }, profile }, me));
  expect(saved).toMatchObject({ data: { name: '林老师', industry: '教育 职业教育' }, flaggedText: '' });
  await send(own.editSocialPage({ wechat: { value: 'km_open', level: 'to_all' } }));

  // Others get only the first word of the industry, although the owner's own answer above has
  // both. The new job was never sent for verification, so choosing it as the role leaves the
  // member without the badge.
  const { data } = await other(home.fetchUserDetail(me));
  expect(data).toMatchObject({
    name: '林老师',
    bio: '周末教人算账',
    industry: '教育',
    status_role: '夜校 · 讲师',
    verified: false,
    social_network: { wechat: { value: 'km_open' } },
  });
});

test('an introduction with a phone number is flagged until it is changed', async () => {
  const { send } = await start();
  const save = (bio: string) => send(own.updateUserBase({ user: { name: '林知夏' }, profile: { bio } }, me));
  // The answer to the save carries the flag at once, and the next user list carries an alert. The
  // last save shows that a text without a number lifts the flag again.
  expect((await save('找我：13800000001')).flaggedText).toBeTruthy();
  expect((await send(home.fetchUserList(1))).alert).toBeDefined();
  expect((await save('找一位懂销售的人')).flaggedText).toBe('');
});

test('other members can’t see the documents of a verification', async () => {
  const { send, other, reviewed } = await start();
  const { data: roles } = await send(own.fetchRoleList());
  // Starts from a role that isn't verified, so a status seen later must come from this upload.
  const unverified = roles!.find(({ verified }) => !verified)!;
  await send(
    own.uploadExpVerification({
      experienceable_id: unverified.id,
      experienceable_type: 'ProfessionalExperience',
      business_card: 'http://a/card.png',
    }),
  );
  const state = async () =>
    (await send(own.fetchRoleList())).data!.find(({ id }) => id === unverified.id)!.verification;
  expect(await state()).toMatchObject({ status: 'pending', url: 'http://a/card.png' });
  reviewed();
  expect(await state()).toMatchObject({ status: 'approved' });
  // Searches the whole answer as one text, so the picture would be found in any field, however
  // deep. By now the verification is approved, so this also covers the time after the review.
  expect(JSON.stringify(await other(home.fetchUserDetail(me)))).not.toContain('card.png');
});

test('the badge of a verified job stays while another one is being verified, and after a refusal', async () => {
  const { world, send, other, reviewed } = await start();
  const mark = async () => (await other(home.fetchUserDetail(me))).data!.verified;
  const [education] = experiences(world, world.member('lin-zhixia')).education;
  await send(
    own.uploadExpVerification({
      experienceable_id: education!.id,
      experienceable_type: 'EducationalExperience',
      business_card: 'http://a/reject.png',
    }),
  );
  // Read once before and once after the review. The upload concerns the education, while the badge
  // comes from the job, which no request here touches.
  expect(await mark()).toBe(true);
  reviewed();
  expect(await mark()).toBe(true);
});

test.each([
  { number: '110101199001011234', status: 'approved' },
  { number: '12345', status: 'rejected' },
])('an identity card with the number $number is $status', async ({ number, status }) => {
  const { send, reviewed } = await start('chen-muye');
  const state = async () => (await send(own.fetchVerificationList())).data!;
  // This member starts locked. Only an approval unlocks: the row with 18 digits ends with locked
  // false, the one with five digits stays locked.
  expect(await state()).toMatchObject({ locked: true });
  await send(own.uploadNameVerification({ cert_name: '陈牧野', cert_no: number, image: 'http://a/1.png' }));
  expect(await state()).toMatchObject({ user_id_verification_data: { status: 'pending' } });
  reviewed();
  expect(await state()).toMatchObject({
    locked: status === 'rejected',
    user_id_verification_data: { status },
  });
});

test('passing the quick check on its page uses it up', async () => {
  const { send, visit } = await start('su-he');
  // A function, because the same request is sent twice: first to get a number and a page, and
  // again at the end, when a verified member must be refused.
  const check = () =>
    send(
      own.fetchZhimaVerification({
        cert_name: '苏禾',
        cert_no: '110101199001011234',
        return_url: 'http://a/pages/return',
        cert_type: 'IDENTITY_CARD',
        use_credit: true,
      }),
    );
  const { biz_no, certify_url } = (await check()).data!;
  // Asking for the result before the page was used is refused with 422. Visiting the page sets
  // only the state of the check, so the same request is sent again afterwards, before the profile
  // is expected to be verified.
  await expect(send(own.fetchZhimaVerificationCheck({ biz_no }))).rejects.toMatchObject({ status: 422 });
  expect((await visit(`${certify_url}/passed`)).headers.location).toBe('http://a/pages/return');
  await send(own.fetchZhimaVerificationCheck({ biz_no }));
  expect((await send(own.fetchProfileData())).data!.user.zhima_verified).toBe(true);
  await expect(check()).rejects.toMatchObject({ body: { info: '你已经通过实名认证了' } });
  expect((await send(own.fetchVerificationList())).data!.speed_verify!.credit).toBe(0);
});

test('a membership is paid once, with the coupon, and ends', async () => {
  const { send, visit, world } = await start('chen-muye');
  const [coupon] = (await send(own.fetchCouponList({ product_name: 'vip_month' }))).data!;
  // Two months with the coupon come to 11600 hundredths of a yuan, which the page shows as ￥116.
  const order = { product: 'vip_month', channel: 'alipay_wap', quantity: 2, coupon_id: coupon!.id } as const;
  const { fu_no, url } = await send(own.fuqianRequest(order));
  const state = async () => (await send(own.verifyFuqian(fu_no, 2, true))).data!.aasm_state;
  expect(await state()).toBe('pending');
  expect((await visit(url)).body).toContain('￥116');
  // Has to be ordered while the coupon is still unused: once the first order is paid, the same
  // request is refused with 422, as checked below.
  const twin = await send(own.fuqianRequest(order));

  await visit(`${url}/done`);
  // The second visit mustn't book again. The purchases below are matched against a list of one,
  // and toMatchObject compares the length of lists as well.
  await visit(`${url}/done`);
  expect(await state()).toBe('accepted');
  expect((await send(own.fetchProfileData())).data!.user.is_vip).toBe(true);
  expect((await send(own.fetchElitePayList(all))).data).toMatchObject([{ cost: 11600 }]);
  await expect(send(own.fuqianRequest(order))).rejects.toMatchObject({ status: 422 });
  // The first order has used up the coupon, so the second one can't be paid with it.
  expect((await visit(twin.url)).body).toContain('订单已失效');
  await visit(`${twin.url}/done`);
  expect((await send(own.fetchElitePayList(all))).data).toHaveLength(1);

  // 61 days, given in hours: one day more than two months of 30 days.
  world.skip(24 * 61);
  expect((await send(own.fetchProfileData())).data!.user).toMatchObject({ is_vip: false });
});

const listing = sample.listing('zhao-pai-chan').id;
/**
 * Gives names such as recruit_top_7_ followed by the listing's id, from which offer reads the kind
 * and the id.
 */
const top = (days: number, id = listing) => ({ product: `recruit_top_${days}_${id}` });
const seat = { product: `event_${sample.event('shi-fen-zhong-lu-yan').id}` };
/**
 * The number is 61001 plus the position of the project in sample.projects, so the fourth project
 * would have 61004. It therefore depends on the order of that list.
 */
const group = {
  product: `funders_group_${61001 + sample.projects.indexOf(sample.project('er-shi-fen-zhong'))}`,
};

test.each([
  { name: 'a seat that is the own one already', body: seat, gone: 'bought', reason: '您已经报名这场活动了' },
  { name: 'an event that was called off', body: seat, gone: 'cancelled', reason: '这场活动已经取消了' },
  { name: 'an event without a free seat', body: seat, gone: 'full', reason: '名额已经满了' },
  { name: 'a place in a group, twice', body: group, gone: 'bought', reason: '你已经提交过了，请等待通知' },
  { name: 'a second quick check', body: { product: 'speed_verify' }, gone: 'bought', reason: /可以直接使用/ },
  { name: 'the top for a listing under review', body: top(7), gone: 'changed', reason: /请等审核通过/ },
] as const)('$name is not sold, and an order for it takes nothing', async ({ body, gone, reason }) => {
  // A listing's place on top is bought by its owner, hence another buyer for that row.
  const { send, visit, world } = await start(body.product.startsWith('recruit') ? 'lin-zhixia' : 'chen-muye');
  const order = () => send(own.fuqianRequest({ ...body, channel: 'wx_wap', quantity: 1 }));
  // Both orders are made while the thing is still for sale. The first is paid below in some rows;
  // the second is the leftover whose payment must come to nothing.
  const [first, second] = [await order(), await order()];
  // Taken from the running world rather than from sample, because the changes below must reach the
  // service. Each row sets off just one of the four changes.
  const meetup = meetups(world).find(({ id }) => seat.product === `event_${id}`)!;
  if (gone === 'bought') await visit(`${first.url}/done`);
  if (gone === 'cancelled') meetup.status = 'cancelled';
  if (gone === 'full') meetup.maxUsers = meetup.registrants.length;
  if (gone === 'changed') listings(world).find(({ id }) => id === listing)!.status = 'pending_approve';

  await expect(order()).rejects.toMatchObject({ body: { info: expect.stringMatching(reason) } });
  expect((await visit(second.url)).body).toMatch(reason);
  // Counted after the first order may have been paid, so the check below sees only what the second
  // one adds.
  const paid = purchases(world).length;
  await visit(`${second.url}/done`);
  expect(purchases(world)).toHaveLength(paid);
});

test('several purchases of a place on top add up, and only the listing’s owner can buy them', async () => {
  const { send, other, visit } = await start();
  for (const days of [30, 7]) {
    const { url } = await send(own.fuqianRequest({ ...top(days), channel: 'wx_wap', quantity: 1 }));
    await visit(`${url}/done`);
  }
  const { data } = await send(recruits.fetchRecruitDetail(listing));
  expect(data!.top_notification).toBe('还会在最前面 37 天');
  // The order itself is refused, so another member gets no payment page for this listing.
  const foreign = other(own.fuqianRequest({ ...top(7), channel: 'wx_wap', quantity: 1 }));
  await expect(foreign).rejects.toMatchObject({ status: 422 });
});

test('days on the through-train are bought, booked and then taken', async () => {
  const { send, other, visit } = await start('chen-muye');
  const apply = { deliver_dates: ['2099-01-02', '2099-01-03'], description: '来我的工作室看看' };
  // Without tickets nothing can be booked. Each day then costs one: two are bought, the two dates
  // use up both, and the booking is a single entry in the list.
  await expect(send(own.composeZTC(apply))).rejects.toMatchObject({ status: 422 });
  const { product_name } = (await send(own.fetchZTCData())).data!;
  const { url } = await send(own.fuqianRequest({ product: product_name, channel: 'wx_wap', quantity: 2 }));
  await visit(`${url}/done`);
  expect((await send(own.fetchZTCData())).data!.tickets).toBe(2);
  await send(own.composeZTC(apply));
  expect((await send(own.fetchZTCData())).data!.tickets).toBe(0);
  expect((await send(own.fetchZTCUsedList(all))).data).toMatchObject([{ status: 'pending' }]);
  // Booked days show up for other members too, while the booking is still pending.
  expect((await other(own.fetchZTCData())).data!.coming_booked_dates).toContain('2099-01-02');
});

test('a member with a top card comes first in the list until the card is taken back', async () => {
  const { send, other } = await start();
  const first = async () => (await other(home.fetchUserList(1))).data![0]!.id;
  // Checked first, because a member who led the list anyway would prove nothing about the card.
  expect(await first()).not.toBe(me);
  expect(await send(own.retopUser(me, true))).toMatchObject({ current_top_pos: 1, remaining_top_cards: 1 });
  expect(await first()).toBe(me);
  await send(own.untopUser(me));
  expect(await first()).not.toBe(me);
});

test('a changed project is hidden until its review has ended, a deleted one permanently', async () => {
  const { send, other, reviewed } = await start();
  const id = sample.project('pai-chan-zhu-shou').id;
  const { data } = await send(ideas.fetchIdeaDetail(id));
  const { detail } = data!;
  // Sends back everything that was read, with a new title. bp is set to undefined, since a field
  // with that value is left out when a body is written as JSON.
  const changed = await send(
    own.updateIdeaData({ idea: { ...detail, title: '夜班助手', bp: undefined } }, id),
  );
  expect(changed.data).toMatchObject({ id, title: '夜班助手', status: 'pending' });
  await expect(other(ideas.fetchIdeaDetail(id))).rejects.toMatchObject({ status: 404 });
  reviewed();
  expect((await other(ideas.fetchIdeaDetail(id))).data!.detail.title).toBe('夜班助手');

  const listed = async () => (await send(own.fetchProfileIdeas(all))).data!.map((row) => row.title);
  const rejected = sample.project('zao-bao');
  expect(await listed()).toContain(rejected.title);
  await send(own.deleteIdea(rejected.id));
  expect(await listed()).not.toContain(rejected.title);
});

test('a changed event and a changed listing are public again after their review', async () => {
  const { send, other, reviewed } = await start();
  const event = sample.event('jia-meng-da-hui').id;
  const listing = sample.listing('zhao-pai-chan').id;
  // Holds requests, not answers. They are sent only after both updates, when each must end in 404.
  const hidden = [events.fetchEventDetail(event), recruits.fetchRecruitDetail(listing)];
  // Far in the future, so that can_rsvp can't turn false because the event has begun.
  const times = { start_at: '2099-01-02 09:30', end_at: '2099-01-02 11:30' };
  // The listing is sent back as it was read, so saving it without any change is enough to hide it
  // until a review.
  const { data } = await send(recruits.fetchRecruitDetail(listing));
  await send(events.updateEvent(event, { title: '看厂', description: '走一圈', ...times } as EventBody));
  await send(recruits.updateRecruit(listing, data as unknown as RecruitBody, true));
  for (const read of hidden) await expect(other<object>(read)).rejects.toMatchObject({ status: 404 });
  reviewed();
  expect((await other(events.fetchEventDetail(event))).data).toMatchObject({ title: '看厂', can_rsvp: true });
  expect((await other(recruits.fetchRecruitDetail(listing))).data).toMatchObject({ bottom_action: 'apply' });
});

test('an investor group has as many places as its owner wants, and nobody can join by the form without paying the deposit', async () => {
  const { send, other, reviewed } = await start('wen-zhiyu');
  const project = sample.project('hua-yan-dan').id;
  // The capacity is read from the text of the answer: 8人 gives 8.
  await send(ideas.fundersGroupCreate(project, [{ title: '希望几位参加', answer: '8人' }]));
  reviewed();
  const { data } = await other(ideas.fetchIdeaDetail(project));
  expect(data!.detail.funders_group).toMatchObject({ capacity: 8, button: { action: 'join' } });
  // Cuts the number from a product name: funders_group_61004 would give 61004. This group belongs
  // to another project than the one above, and the empty list is a form without answers.
  const paid = other(ideas.fundersGroupJoin(Number(group.product.slice('funders_group_'.length)), []));
  await expect(paid).rejects.toMatchObject({ status: 422 });
});

test('participants can still see an event while its changes are being reviewed', async () => {
  const { as, world } = await startService();
  const meetup = meetups(world).find(({ status, price }) => status === 'recruiting' && !price)!;
  const [guest, host, stranger] = ['chen-muye', meetup.host.slug, 'he-jingchuan'].map((slug) => as(slug));
  // Replaces all registrants, so the guest is surely a participant and the stranger surely isn't.
  meetup.registrants = [{ member: world.member('chen-muye'), answers: [] }];
  const times = { start_at: '2099-01-02 09:30', end_at: '2099-01-02 11:30' };
  await host!(events.updateEvent(meetup.id, { title: '看厂', description: '走一圈', ...times } as EventBody));
  expect((await guest!(events.fetchEventDetail(meetup.id))).data).toMatchObject({ status: 'pending' });
  await expect(stranger!(events.fetchEventDetail(meetup.id))).rejects.toMatchObject({ status: 404 });
});

test('the owner of a need sees who showed interest, and deletes the need', async () => {
  const { send, other } = await start();
  const need = needsOf(sample).find(({ owner }) => owner.id === me)!.id;
  const answer = [{ title: '先介绍一下你自己', answer: '做过三年投资' }];
  const { data } = await other(own.registerUIJoinHireNeed({ jd_id: need, form_data: answer }));
  expect(data).toMatchObject({ can_enquire: false });
  // This is refused before the owner has fetched the list of interested members, and the same
  // request succeeds afterwards, so these steps can't change places.
  await expect(send(own.deleteNeed(need))).rejects.toMatchObject({ status: 422 });
  await expect(other(own.fetchJoinHireList({ ...all, jd_id: need }))).rejects.toMatchObject({ status: 403 });
  const rows = await send(own.fetchJoinHireList({ ...all, jd_id: need }));
  expect(rows.data![0]).toMatchObject({ name: '何景川', short_answer_one: '做过三年投资', is_new: true });
  await send(own.deleteNeed(need));
  await expect(other(home.fetchHomeNeed(need))).rejects.toMatchObject({ status: 404 });
});

// Each row pairs a form with the fields expected from it. Answers are told apart by their titles:
// the one to 想找什么角色 becomes the role, true for 可以异地 becomes can_remote, and the one to 想收购什么
// becomes the title.
test.each([
  {
    name: 'a partner',
    body: {
      asset_type: 'hiring',
      form_data: [
        { title: '想找什么角色', answer: '销售合伙人' },
        { title: '对他的要求', answer: '跑过工厂' },
        { title: '可以异地', answer: true },
      ],
    },
    need: { type: 'hiring', role: '销售合伙人', description: '跑过工厂', can_remote: true },
  },
  {
    name: 'a takeover',
    body: { asset_type: 'trade', form_data: [{ title: '想收购什么', answer: '一间面包房' }] },
    need: { type: 'trade', title: '一间面包房', asset_type: 'trade' },
  },
])('a form for $name becomes a need that all can find', async ({ body, need }) => {
  const { send, other } = await start();
  const { data } = await send(own.businessAssetUpload(body));
  expect(data).toMatchObject(need);
  const found = await other(home.fetchHomeNeeds({ ...all, select: need.type }));
  expect(found.data!.map(({ id }) => id)).toContain(data!.id);
});

test('only members with VIP see more than their latest visitors', async () => {
  // The request allows 50 rows, so the page size cuts neither list: a member with VIP gets 17
  // visitors, one without gets three and a hint to buy it.
  const vip = await (await start()).send(own.fetchVisitorList(all));
  expect([vip.data!.length, vip.action]).toEqual([17, undefined]);
  const free = await (await start('he-jingchuan')).send(own.fetchVisitorList(all));
  expect(free).toMatchObject({ data: { length: 3 }, action: { redirect: { check_vip_purchase: true } } });
});

test('a task is rewarded after the review of its proof', async () => {
  const { send, reviewed } = await start('chen-muye');
  await send(missions.uploadMission(92005, { image: 'http://a/1.png' }));
  const menu = async () => (await send(own.fetchProfileData())).data!;
  // Sending the proof alone grants nothing; the reward comes with the review. Starting without VIP
  // is what gives the later true its meaning.
  expect((await menu()).user.is_vip).toBe(false);
  reviewed();
  expect((await menu()).user.is_vip).toBe(true);
  expect((await send(missions.fetchDetail(92005))).data).toMatchObject({ status: 'rewarded' });
});

test('an article is kept as a draft and becomes a moment when it is published', async () => {
  const { send, other } = await start();
  const article = { title: '第一周', body: '<p>三家工厂<br />都试了</p><img src="http://a/1.png" />' };
  await send(postArticle({ ...article, is_draft: true }));
  // The draft comes back with its HTML unchanged. Publishing the same article below empties the
  // draft.
  expect(await send(fetchDraft())).toEqual({ title: article.title, draft: article.body });
  await send(postArticle({ ...article, is_draft: false }));
  expect(await send(fetchDraft())).toEqual({});
  // The title becomes the first line, the line break inside the paragraph splits the rest into two
  // more, and the picture's address moves from the HTML into images.
  expect((await other(moments.fetchMoments({ ...all, type: 'Article' }))).data![0]).toMatchObject({
    text: '第一周\n三家工厂\n都试了',
    images: ['http://a/1.png'],
  });
});
