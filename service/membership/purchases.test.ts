/** @jest-environment node */

import { dayText } from '../../src/shell/commonUtils/dayText';
import * as home from '../../src/store/actions/homeActions';
import * as ideas from '../../src/store/actions/ideaActions';
import * as own from '../../src/store/actions/profileActions';
import * as recruits from '../../src/store/actions/recruitActions';
import { sample, startAs, startService } from '../../test/service';
import { meetups } from '../events/meetups';
import { listings } from '../recruit/recruits';
import { prolongVip, standing } from '../standing';
import { purchases } from './prices';

/**
 * One page large enough to hold every record that these tests make, so that lengths can be
 * compared.
 */
const all = { paginate: { page: 1, per: 50 } };
const me = sample.member('lin-zhixia').id;

// Walks one membership from the coupon to the end of its days, with a second order that competes
// for the same coupon.
test('a membership is paid once, with the coupon, and ends', async () => {
  const { send, visit, world } = await startAs('chen-muye');
  const [coupon] = (await send(own.fetchCouponList({ product_name: 'vip_month' }))).data!;
  const order = { product: 'vip_month', channel: 'alipay_wap', quantity: 2, coupon_id: coupon!.id } as const;
  const { fu_no, url } = await send(own.fuqianRequest(order));
  const state = async () => (await send(own.verifyFuqian(fu_no, 2, true))).data!.aasm_state;
  expect(await state()).toBe('pending');
  // Two months at 68 yuan make 136, and the coupon takes off 20.
  expect((await visit(url)).body).toContain('￥116');
  // Made while the coupon is still unused, so both orders hold it. An order made after the payment
  // would be refused at once and couldn't show what happens to an open one.
  const twin = await send(own.fuqianRequest(order));

  // The second visit repeats the notice of payment. settle() finds the order paid and adds neither
  // days nor a purchase, which the single entry below confirms.
  await visit(`${url}/done`);
  await visit(`${url}/done`);
  expect(await state()).toBe('accepted');
  expect((await send(own.fetchProfileData())).data!.user.is_vip).toBe(true);
  expect((await send(own.fetchElitePayList(all))).data).toMatchObject([{ cost: 11600 }]);
  await expect(send(own.fuqianRequest(order))).rejects.toMatchObject({ status: 422 });
  // The first order has used up the coupon, so the second one can't be paid with it.
  expect((await visit(twin.url)).body).toContain('订单已失效');
  await visit(`${twin.url}/done`);
  expect((await send(own.fetchElitePayList(all))).data).toHaveLength(1);

  // Two months are 2 × 30 = 60 days, so 61 days lead past the end.
  world.skip(24 * 61);
  expect((await send(own.fetchProfileData())).data!.user).toMatchObject({ is_vip: false });
});

// Moves the clock in steps of six hours, so that the end is met within a day and not only at
// midnight. The 132 steps cover 33 days, three more than the membership.
test('a membership ends exactly when the profile says so, and a coupon at the end of its last day', async () => {
  const { send, world } = await startAs('chen-muye');
  const begun = world.now().getTime();
  prolongVip(world, world.member('chen-muye'), 30);
  const coupons = async () => (await send(own.fetchCouponList({ product_name: 'vip_month' }))).data!;
  const last = (await coupons())[0]!.expire_at_date!;
  const seen = new Set<boolean>();
  for (let day = 0; day < 33; day += 0.25) {
    const { is_vip, vip_expire_date: end } = (await send(own.fetchProfileData())).data!.user;
    // The day stands on both sides only so that a failure shows at which step it happened.
    expect([day, is_vip]).toEqual([day, Date.parse(end!) > world.now().getTime()]);
    // The membership may not end before its full 30 days have passed.
    expect(is_vip || world.now().getTime() - begun >= 30 * 86_400_000).toBe(true);
    // Both are dates written as year, month and day, so comparing the texts compares the days. The
    // coupon still works on its last day and is expired from the next one.
    expect((await coupons())[0]!.expired).toBe(dayText(world.now()) > last);
    seen.add(is_vip);
    world.skip(6);
  }
  // Both values must have occurred, or the loop would have passed without meeting the end.
  expect(seen.size).toBe(2);
  world.skip(24 * 90);
  await expect(send(own.redeemCoupon({ code: 'KAIMEN5', product_name: 'vip_month' }))).rejects.toMatchObject({
    status: 422,
  });
});

// The second argument of as() marks a request and its attempt: "a/1" and "a/2" are attempts at the
// same one. A changed order must then replace the first and not stand beside it.
test('what is charged is what the member has seen, also if the order was changed after a lost answer', async () => {
  const { as, service } = await startService();
  const order = (total_cost: number, quantity = 1) =>
    own.fuqianRequest({ product: 'vip_month', channel: 'alipay_wap', quantity, total_cost });
  const refused = { status: 422, body: { info: '价格有变化，请看一下新的金额' } };
  // 58 yuan isn't the price of a month, which is 68, so the order is refused before it gets a
  // number.
  await expect(as('chen-muye', 'a/0')(order(5800))).rejects.toMatchObject(refused);
  const lost = await as('chen-muye', 'a/1')(order(6800));
  // The answer to the first attempt counts as lost, and the member now wants two months. The
  // number stays, but the payment page must show 136 yuan.
  const { fu_no, url } = await as('chen-muye', 'a/2')(order(13600, 2));
  expect(fu_no).toBe(lost.fu_no);
  expect((await service.http.inject({ url: new URL(url).pathname })).body).toContain('￥136');
});

test('a booking’s own days are told apart, and a changed text costs no further ticket', async () => {
  const { as, world } = await startService();
  const me = world.member('chen-muye');
  // The balance goes from 2 to 1 with the first booking. The second attempt gives that ticket back
  // and takes two, which leaves 0. The third gives back two and takes one, which leaves 1.
  standing(world, me).trainDays = 2;
  const apply = (description: string, ...deliver_dates: string[]) =>
    own.composeZTC({ deliver_dates, description });
  const [first, second, third] = ['2099-01-02', '2099-01-03', '2099-01-04'] as const;
  await as('chen-muye', 'a/0')(apply('来喝茶', first));
  await as('chen-muye', 'a/1')(apply('来喝杯茶', first, second));
  expect(standing(world, me).trainDays).toBe(0);
  await as('chen-muye', 'a/2')(apply('来喝杯茶', third));
  expect(standing(world, me).trainDays).toBe(1);
  expect((await as('chen-muye')(own.fetchZTCData())).data!.own_booked_dates).toEqual([third]);
  expect((await as('he-jingchuan')(own.fetchZTCData())).data!.own_booked_dates).toEqual([]);
  // A new request makes a new booking, so the day held by the earlier one now counts as taken,
  // though by the same member.
  const twice = as('chen-muye', 'b/0')(apply('来喝咖啡', third));
  await expect(twice).rejects.toMatchObject({ body: { info: expect.stringContaining('你已经订好了') } });
});

const listing = sample.listing('zhao-pai-chan').id;
/**
 * The product name carries both the days and the listing's id, as offer() expects.
 */
const top = (days: number, id = listing) => ({ product: `recruit_top_${days}_${id}` });
const seat = { product: `event_${sample.event('shi-fen-zhong-lu-yan').id}` };
const group = {
  product: `funders_group_${61001 + sample.projects.indexOf(sample.project('er-shi-fen-zhong'))}`,
};

// Each case makes two orders while the product is still on sale and then closes it. After that a
// new order must be refused, and the open one must show the same reason and take no money.
test.each([
  { name: 'a seat that is the own one already', body: seat, gone: 'bought', reason: '您已经报名这场活动了' },
  { name: 'an event that was called off', body: seat, gone: 'cancelled', reason: '这场活动已经取消了' },
  { name: 'an event without a free seat', body: seat, gone: 'full', reason: '名额已经满了' },
  { name: 'a place in a group, twice', body: group, gone: 'bought', reason: '你已经提交过了，请等待通知' },
  { name: 'a second quick check', body: { product: 'speed_verify' }, gone: 'bought', reason: /可以直接使用/ },
  { name: 'the top for a listing under review', body: top(7), gone: 'changed', reason: /请等审核通过/ },
] as const)('$name is not sold, and an order for it takes nothing', async ({ body, gone, reason }) => {
  // Only the owner can put a listing on top, so that case has to start as its owner.
  const { send, visit, world } = await startAs(
    body.product.startsWith('recruit') ? 'lin-zhixia' : 'chen-muye',
  );
  const order = () => send(own.fuqianRequest({ ...body, channel: 'wx_wap', quantity: 1 }));
  const [first, second] = [await order(), await order()];
  const meetup = meetups(world).find(({ id }) => seat.product === `event_${id}`)!;
  if (gone === 'bought') await visit(`${first.url}/done`);
  if (gone === 'cancelled') meetup.status = 'cancelled';
  // Lowering the limit to the present number fills the event without adding anyone.
  if (gone === 'full') meetup.maxUsers = meetup.registrants.length;
  if (gone === 'changed') listings(world).find(({ id }) => id === listing)!.status = 'pending_approve';

  await expect(order()).rejects.toMatchObject({ body: { info: expect.stringMatching(reason) } });
  expect((await visit(second.url)).body).toMatch(reason);
  // Counted here, because in some cases the first order has already been paid and recorded.
  const paid = purchases(world).length;
  await visit(`${second.url}/done`);
  expect(purchases(world)).toHaveLength(paid);
});

test('several purchases of a place on top add up, and only the listing’s owner can buy them', async () => {
  const { send, other, visit } = await startAs();
  // The second purchase starts where the first ends, so the listing has 30 + 7 = 37 days. Counting
  // each from now would leave only 30.
  for (const days of [30, 7]) {
    const { url } = await send(own.fuqianRequest({ ...top(days), channel: 'wx_wap', quantity: 1 }));
    await visit(`${url}/done`);
  }
  const { data } = await send(recruits.fetchRecruitDetail(listing));
  expect(data!.top_notification).toBe('还会在最前面 37 天');
  const foreign = other(own.fuqianRequest({ ...top(7), channel: 'wx_wap', quantity: 1 }));
  await expect(foreign).rejects.toMatchObject({ status: 422 });
});

test('days on the through-train are bought, booked and then taken', async () => {
  const { send, other, visit } = await startAs('chen-muye');
  const apply = { deliver_dates: ['2099-01-02', '2099-01-03'], description: '来我的工作室看看' };
  // Without tickets nothing can be booked, and the same application succeeds further down once two
  // days are paid.
  await expect(send(own.composeZTC(apply))).rejects.toMatchObject({ status: 422 });
  const { product_name } = (await send(own.fetchZTCData())).data!;
  const { url } = await send(own.fuqianRequest({ product: product_name, channel: 'wx_wap', quantity: 2 }));
  await visit(`${url}/done`);
  expect((await send(own.fetchZTCData())).data!.tickets).toBe(2);
  await send(own.composeZTC(apply));
  expect((await send(own.fetchZTCData())).data!.tickets).toBe(0);
  // The review hasn't run yet, but the two tickets are gone and others already see the days as
  // booked.
  expect((await send(own.fetchZTCUsedList(all))).data).toMatchObject([{ status: 'pending' }]);
  expect((await other(own.fetchZTCData())).data!.coming_booked_dates).toContain('2099-01-02');
});

test('a member with a top card comes first in the list, also in their own, until the card is taken back', async () => {
  const { send, other } = await startAs();
  // Fetches the first page as the member and as someone else, because the member's own list is put
  // together differently.
  const lists = () => Promise.all([send, other].map((viewer) => viewer(home.fetchUserList(1))));
  const first = async () => (await lists()).map(({ data }) => data![0]!.id);
  expect(await first()).not.toContain(me);
  expect(await send(own.retopUser(me, true))).toMatchObject({ current_top_pos: 1, remaining_top_cards: 1 });
  expect(await first()).toEqual([me, me]);
  await send(own.untopUser(me));
  const [mine] = await lists();
  expect(mine!.data!.map(({ id }) => id)).not.toContain(me);
});

test('the centre says what this member has: when the membership ends, and the trial pack that they have bought', async () => {
  const { send, visit, world } = await startAs('chen-muye');
  const me = world.member('chen-muye');
  const page = async () =>
    JSON.stringify((await send(own.fetchEliteStatic({ membership_schema: 1 }))).membership_page);
  // The trial pack is the last product on the page.
  const trial = async () =>
    (await send(own.fetchEliteStatic({ version: 'user_top_card', membership_schema: 1 }))).products!.at(-1)!;
  const buy = async (product: string) =>
    visit(`${(await send(own.fuqianRequest({ product, channel: 'wx_wap', quantity: 1 }))).url}/done`);
  expect(await page()).not.toMatch(/续费|有效期/);
  await buy('vip_month');
  expect(await page()).toMatch(/有效期至 \d{4}-\d\d-\d\d.*续费月卡/);

  const { product, ...offered } = await trial();
  expect(offered).toMatchObject({ unselectable: false });
  // Read after the membership was bought, because that adds top cards as well.
  const before = standing(world, me).topCards;
  await buy(product);
  expect(standing(world, me).topCards).toBe(before + 1);
  expect(await trial()).toMatchObject({ unselectable: true, button_text: '已购买过' });
  await expect(buy(product)).rejects.toMatchObject({ status: 422 });
});

test('an investor group has as many places as its owner wants, and nobody can join by the form without paying the deposit', async () => {
  const { send, other, reviewed } = await startAs('wen-zhiyu');
  const project = sample.project('hua-yan-dan').id;
  // The owner's answer is free text, and the capacity checked below is the number in it.
  await send(ideas.fundersGroupCreate(project, [{ title: '希望几位参加', answer: '8人' }]));
  reviewed();
  const { data } = await other(ideas.fetchIdeaDetail(project));
  expect(data!.detail.funders_group).toMatchObject({ capacity: 8, button: { action: 'join' } });
  // Joins the sample group of another project, whose id is the end of the product name. The form
  // alone must not give a place.
  const paid = other(ideas.fundersGroupJoin(Number(group.product.slice('funders_group_'.length)), []));
  await expect(paid).rejects.toMatchObject({ status: 422 });
});
