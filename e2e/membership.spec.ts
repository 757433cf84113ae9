/*
 * Plays a member's purchases from end to end: choosing goods and coupons in the app, paying in a
 * frame that holds the payment page, and using what was bought. Each test takes a member from the
 * service's `world`, opens the app as that member and works through visible buttons and texts;
 * many then read the same `world` to check purchases or tickets. A broken connection, a refusal or
 * a late answer comes from a rule in `faults`, which must be added before the press that meets it.
 * State set directly in `world` likewise has to be there before the page relies on it.
 */
import type { Page } from '@playwright/test';
import { cups } from '../service/agent/cups';
import { couponsOf } from '../service/membership/coupons';
import { purchases } from '../service/membership/prices';
import { standing } from '../service/standing';
import { allowed, use } from '../service/uses';
import { addPicture, photo } from './forms';
import { button, expect, open, test } from './journey';

/** The content of the topmost web page. The one before may still be closing. */
const outside = (page: Page) => page.locator('iframe').last().contentFrame();

/** Chooses the first free day in the form for the through-train. */
async function chooseFirstDay(page: Page) {
  await page.getByText('请选择').click();
  await page.getByRole('checkbox').first().click();
  // The label carries the number of chosen days, so finding this button also proves that exactly
  // one day was counted.
  await button(page, '已选择了1天').click();
}

/**
 * Takes two presses, one on the form and one to confirm. What follows depends on the member: with
 * a ticket the booking is sent and ends at 提交成功, without one the checkout with 立即支付 comes first.
 */
async function submitBooking(page: Page) {
  await button(page, '确认提交').click();
  await button(page, '提交').click();
}

test('two units with a coupon cost the same on the checkout, the payment page and the receipt', async ({
  page,
  service: { world },
}) => {
  const me = world.member('lin-zhixia');
  await open(page, me.phone, 'BusTicket', { product_name: 'vip_month', vipPage: true });

  await button(page, '增加').click();
  await page.getByText('可选优惠券').click();
  await page.getByRole('textbox', { name: '兑换码' }).fill('kaimen5');
  await button(page, '兑换').click();
  await page.getByText('开门红').click();
  await expect(page.getByText('-￥5')).toBeVisible();
  // Two months at ￥68 make ￥136, and the coupon takes off 5, which leaves ￥131. The same amount
  // must appear again on the payment page and on the receipt.
  await expect(page.getByText('￥131')).toBeVisible();

  await button(page, '立即支付').click();
  await expect(outside(page).getByText('￥131')).toBeVisible();
  await outside(page).getByText('确认付款').click();
  await expect(page.getByText('支付成功')).toBeVisible();
  await expect(page.getByText('￥131')).toBeVisible();
  // The service counts in hundredths, so ￥131 is 13_100 here.
  expect(purchases(world)[0]).toMatchObject({ by: me, title: 'VIP会员 月卡 × 2', cost: 13_100 });
  // Goes back through the browser's own history instead of a button, and the receipt must close
  // for that as well.
  await page.evaluate(() => history.back());
  await expect(page.getByText('支付成功')).toBeHidden();
});

test('if the connection breaks after a payment, the payment is found again and delivered once', async ({
  page,
  service: { world, faults },
}) => {
  const me = world.member('chen-muye');
  const orders: string[] = [];
  // Counts created orders by their POST requests. The listener has to be in place before the first
  // press on 立即支付, or that order would be missed.
  page.on('request', (request) => {
    if (request.method() === 'POST' && request.url().endsWith('/micro/payments')) orders.push(request.url());
  });
  await open(page, me.phone, 'BusTicket', { product_name: 'top_card_5', vipPage: true });

  // Only reading a payment fails under this rule. The POST that creates the order doesn't match
  // it, so the order exists and can be paid while the app can't learn the result.
  const reconnect = faults.add({ on: /GET \/micro\/payments\/KM/, drop: true });
  await button(page, '立即支付').click();
  await outside(page).getByText('确认付款').click();
  await expect(page.getByText(/^请检查当前的网络连接/)).toBeVisible();
  // The button has to be usable again before the second attempt, which stands for a member who
  // simply retries.
  await expect(button(page, '立即支付')).toBeEnabled();

  reconnect();
  await button(page, '立即支付').click();
  await expect(page.getByText('支付成功')).toBeVisible();
  await expect(page.getByText('￥78')).toBeVisible();
  // Two presses but one POST: the second press found the paid order instead of creating another.
  expect(orders).toHaveLength(1);
  expect(standing(world, me).topCards).toBe(5);
});

test('if the price has changed, the new one is shown and nothing is ordered', async ({
  page,
  service: { world, faults },
}) => {
  const me = world.member('lin-zhixia');
  const old = {
    subject: 'VIP会员 月卡',
    cost: 5800,
    total_cost: 5800,
    unit: '个月',
    max: 1,
    coupon_number: 2,
  };
  // Answers one price request with the old price and then expires, so the next request gets the
  // service's own price. It must be added before the page opens, because the page has to start
  // from the outdated amount.
  faults.add({ on: /GET .*payments.price/, times: 1, status: 200, body: { data: old } });
  await open(page, me.phone, 'BusTicket', { product_name: 'vip_month', vipPage: true });
  await page.getByText('可选优惠券').click();
  await page.getByText('新会员见面礼').click();
  // The old price of 5800 is ￥58, and the coupon takes off 20, which gives ￥38.
  await expect(page.getByText('￥38')).toBeVisible();

  await button(page, '立即支付').click();
  await expect(page.getByText('价格有变化，请看一下新的金额')).toBeVisible();
  // With the current price of ￥68 the same coupon gives ￥48. The member sees this amount before
  // anything can be paid.
  await expect(page.getByText('￥48')).toBeVisible();

  // The coupon was used in another window.
  couponsOf(world, me).find(({ code }) => code === 'XINREN20')!.usedAt = world.now();
  // The app still shows the coupon as chosen, so this press is the first moment at which it can
  // learn that the coupon is gone.
  await button(page, '立即支付').click();
  await expect(page.getByText('这张优惠券已经不能用了，请看一下新的金额')).toBeVisible();
  await button(page, '立即支付').click();
  // Without the coupon the full ￥68 is due. The payment page opens only on this third press, after
  // both changes were shown.
  await expect(outside(page).getByText('￥68')).toBeVisible();
});

test('who leaves the checkout before the payment is confirmed is told as soon as it is', async ({
  page,
  service: { world, faults },
}) => {
  const me = world.member('chen-muye');
  await open(page, me.phone, 'Elite');
  await button(page, '开通月卡').click();
  // The empty function is only a start value. A promise runs its callback at once, so `confirm`
  // already holds the real `resolve` when the rule below is added.
  let confirm = () => {};
  const until = new Promise<void>((resolve) => {
    confirm = resolve;
  });
  // Holds back the answer about the payment until `confirm()` is called, which leaves time to go
  // away from the checkout.
  faults.add({ on: /GET \/micro\/payments\/KM/, until });
  await button(page, '立即支付').click();
  await outside(page).getByText('确认付款').click();
  // Waits until the payment page has closed. The member has paid by then, but the app is still
  // waiting for the confirmation.
  await expect(page.locator('iframe')).toHaveCount(0);
  await button(page, '返回').click();
  await expect(button(page, '开通月卡')).toBeVisible();
  // Released only after the earlier page is back, so the message below has to reach a member who
  // is no longer at the checkout.
  confirm();
  await expect(page.getByText('付款成功：￥68')).toBeVisible();
  expect(purchases(world).filter(({ by }) => by === me)).toHaveLength(1);
});

test('an order that is paid in another window is not paid again here', async ({
  page,
  context,
  service: { world },
}) => {
  const me = world.member('lin-zhixia');
  await open(page, me.phone, 'BusTicket', { product_name: 'vip_month', vipPage: true });
  await button(page, '立即支付').click();
  // The address of the first order is kept now, because the frame will show another order after
  // the quantity changes.
  const first = (await page.locator('iframe').getAttribute('src'))!;
  // The last 返回 closes the payment page only. The checkout beneath it stays open and is used for
  // the next order.
  await button(page, '返回').last().click();
  await button(page, '增加').click();
  await button(page, '立即支付').click();
  // Two units cost 2 × ￥68 = ￥136, so the frame now belongs to a second order and no longer to the
  // one in `first`.
  await expect(outside(page).getByText('￥136')).toBeVisible();

  const window = await context.newPage();
  // Pays the first order, for one unit, while the second one is still open in the app.
  await window.goto(first);
  await window.getByText('确认付款').click();
  await expect(page.getByText('支付成功')).toBeVisible();
  // The receipt shows ￥68, the amount that was really paid, and not the ￥136 of the order on the
  // screen. The open payment page must disappear too, so that nobody pays it as well.
  await expect(page.getByText('￥68')).toBeVisible();
  await expect(page.locator('iframe')).toHaveCount(0);
  expect(purchases(world).filter(({ by, product }) => by === me && product === 'vip_month')).toHaveLength(1);
});

test('an order that is paid after the app has ended is not paid again', async ({
  page,
  service: { world },
}) => {
  const me = world.member('chen-muye');
  await open(page, me.phone, 'Elite');
  await page.getByRole('radio', { name: /季卡/ }).click();
  await button(page, '开通季卡').click();
  await button(page, '立即支付').click();
  // Has to be read before the reload, which removes the frame along with the rest of the app's
  // state.
  const payment = await page.locator('iframe').getAttribute('src');
  await page.reload();
  // Completes the payment by a plain request, without the payment page, so the app has no chance
  // to see it happen.
  await page.request.get(`${payment}/done`);
  await page.getByRole('radio', { name: /季卡/ }).click();

  // The button says 续费 where it said 开通 before the reload, since the payment has already made the
  // member a subscriber.
  await button(page, '续费季卡').click();
  await expect(page.getByText('上一笔订单已经付款成功：￥168')).toBeVisible();
  // The member can pay for another quarter with a new order.
  await button(page, '立即支付').click();
  await expect(outside(page).getByText('￥168')).toBeVisible();
});

test('a top card puts the member first in the list of the others until it is taken back', async ({
  page,
  service: { world, faults },
}) => {
  const me = world.member('lin-zhixia');
  const viewer = world.member('he-jingchuan');
  // Asks the service itself for the list, as another member would get it, and returns the name at
  // the top. The result therefore doesn't depend on what the open page shows.
  const first = async () => {
    const token = [...world.tokens].find(([, member]) => member === viewer)?.[0];
    const answer = await page.request.get('/users', { headers: { authorization: `Bearer ${token}` } });
    return (await answer.json()).data[0].name;
  };
  // Needed before the first call of `first()`, which looks for a token of this member and would
  // otherwise have none to rely on.
  world.tokens.set('viewer', viewer);
  const before = await first();
  await open(page, me.phone, 'Elite', { version: 'user_top_card' });
  const spendCard = async () => {
    await button(page, '置顶').click();
    await button(page, '确定').click();
  };
  // The browser repeats the request by itself. That doesn't use a second card, but the next press does.
  const reconnect = faults.add({ on: /PUT .*retop/, loseAnswer: true });
  await spendCard();
  await expect(page.getByText('您当前的排名是第1位')).toBeVisible();
  await expect(page.getByText('剩余1张置顶卡')).toBeVisible();
  expect(await first()).toBe(me.name);
  // Ends the loss of answers, so the second press is an ordinary request and takes the count from
  // 1 to 0.
  reconnect();
  await spendCard();
  await expect(page.getByText('剩余0张置顶卡')).toBeVisible();

  await button(page, '这里').click();
  await button(page, '确定').click();
  await expect(page.getByText('当前您的卡片未在置顶状态')).toBeVisible();
  // Compares with the name read at the start, because the list should return to its earlier order
  // and not merely lose this member.
  expect(await first()).toBe(before);
});

test('after a refused booking, the member can use the paid day without paying again', async ({
  page,
  service: { world, faults },
}) => {
  const me = world.member('he-jingchuan');
  await open(page, me.phone, 'BusIntroduction');
  await button(page, '我要开通直通车').click();
  await page.getByText('我的个人主页').click();
  await page.getByRole('textbox', { name: '展示内容' }).fill('看早期的智能制造项目，愿意先去车间走一圈。');
  await page.getByText('请选择').click();
  await page.getByRole('checkbox').nth(1).click();
  await button(page, '已选择了1天').click();
  await submitBooking(page);
  // Two refusals are needed: one for the booking sent right after the payment, one for the press
  // on 已付款，继续提交. The rule is then used up, and the third attempt gets through.
  faults.add({ on: /POST \/zuzuduvazus/, times: 2, status: 422, body: { error: '选择的日子已经被订走' } });
  await button(page, '立即支付').click();
  await outside(page).getByText('确认付款').click();
  await expect(page.getByText('选择的日子已经被订走')).toBeVisible();
  await button(page, '已付款，继续提交').click();
  await expect(button(page, '已付款，继续提交')).toBeEnabled();

  await button(page, '返回').click();
  // The payment turned into a ticket for one day, so the form can be sent again without a
  // checkout.
  await expect(page.getByText('您当前有1张可用车票，可抵扣1天直通车')).toBeVisible();
  await submitBooking(page);
  await expect(page.getByRole('heading', { name: '提交成功' })).toBeVisible();
  // Three attempts to book, but a single purchase.
  expect(purchases(world).filter(({ by }) => by === me)).toHaveLength(1);
});

test('a day that somebody else books meanwhile leaves the choice, and the text stays', async ({
  page,
  service: { world },
}) => {
  const [me, other] = [world.member('lin-zhixia'), world.member('he-jingchuan')];
  const text = '找一位懂注塑的朋友。';
  await open(page, me.phone, 'BusCheckIn');
  await page.getByRole('textbox', { name: '展示内容' }).fill(text);
  await chooseFirstDay(page);
  // Reads the day from the page in the form 2025-03-09, so that the other member can book exactly
  // the same one.
  const day = await page.getByText(/^\d{4}-\d\d-\d\d$/).textContent();

  // Gives the other member a ticket and a token, so that the booking can be made by a direct
  // request without a second browser page.
  standing(world, other).trainDays = 1;
  world.tokens.set('other', other);
  const booked = await page.request.post('/zuzuduvazus', {
    headers: { authorization: 'Bearer other' },
    data: { deliver_dates: [day], description: '来喝杯茶' },
  });
  // If this booking failed, the day would still be free and the rest would prove nothing.
  expect(booked.ok()).toBe(true);
  await submitBooking(page);
  await expect(page.getByText('选择的日子已经被订走，请换一天')).toBeVisible();
  // The taken day has left the choice, so the first one is now a different day. The text isn't
  // filled in again, since the form must have kept it.
  await chooseFirstDay(page);
  await submitBooking(page);
  await expect(page.getByRole('heading', { name: '提交成功' })).toBeVisible();
});

test('who leaves while a paid booking is being sent hears of it, and isn’t sold the same day again', async ({
  page,
  service: { world, faults },
}) => {
  const me = world.member('he-jingchuan');
  await open(page, me.phone, 'BusCheckIn');
  await page.getByRole('textbox', { name: '展示内容' }).fill('看早期的智能制造项目。');
  await chooseFirstDay(page);
  await submitBooking(page);
  let arrive = () => {};
  const until = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  faults.add({ on: /POST \/zuzuduvazus/, times: 1, until });
  // Starts to listen before the press, since the request could otherwise go out unnoticed.
  // Awaiting it later makes sure that the member leaves while the booking is under way, not before
  // it was sent.
  const sent = page.waitForRequest(/\/zuzuduvazus$/);
  await button(page, '立即支付').click();
  await outside(page).getByText('确认付款').click();
  await sent;
  await button(page, '返回').click();
  await expect(button(page, '确认提交')).toBeVisible();
  arrive();
  // The amount may be whole or end in a half: ￥49 and ￥49.5 both match, ￥49.9 doesn't.
  await expect(page.getByText(/^付款成功：￥\d+(\.5)?，直通车申请已经提交$/)).toBeVisible();
  // Sends the same form again with the day still chosen. The answer must be that the day is
  // already booked, not a new checkout.
  await submitBooking(page);
  await expect(page.getByText(/^选择的日子你已经订好了/)).toBeVisible();
  expect(purchases(world).filter(({ by }) => by === me)).toHaveLength(1);
});

test('a booking whose answer was lost is changed by the next attempt, and costs one ticket', async ({
  page,
  service: { world, faults },
}) => {
  const me = world.member('lin-zhixia');
  standing(world, me).trainDays = 1;
  await open(page, me.phone, 'BusCheckIn');
  const text = page.getByRole('textbox', { name: '展示内容' });
  await text.fill('找一位懂注塑的朋友。');
  await chooseFirstDay(page);
  // The service receives and handles the booking, but the app sees only a failed connection and
  // can't tell whether it went through.
  const reconnect = faults.add({ on: /POST \/zuzuduvazus/, loseAnswer: true });
  await submitBooking(page);
  await expect(page.getByText(/^请检查当前的网络连接/)).toBeVisible();
  reconnect();
  await text.fill('找两位懂注塑的朋友。');
  await submitBooking(page);
  await expect(page.getByRole('heading', { name: '提交成功' })).toBeVisible();
  await button(page, '完成').click();
  // There was one ticket. The first attempt used it, and the second changed that booking at no
  // further cost.
  expect(standing(world, me).trainDays).toBe(0);
  await open(page, me.phone, 'BusHistory');
  await expect(page.getByText('找两位懂注塑的朋友。')).toBeVisible();
  // The old text must be gone, which shows that the booking was changed and not added a second
  // time.
  await expect(page.getByText('找一位懂注塑的朋友。')).toBeHidden();
});

test('a member books a day with a ticket, and on that day everybody sees the card', async ({
  page,
  browser,
  service: { world },
}) => {
  const me = world.member('lin-zhixia');
  const text = '找一位懂注塑的朋友，一起把夜班交接做简单。';
  await open(page, me.phone, 'BusIntroduction');
  await button(page, '我要开通直通车').click();
  await page.getByText('我的个人主页').click();
  await page.getByRole('textbox', { name: '展示内容' }).fill(text);
  await page.getByText('请选择').click();
  const day = page.getByRole('checkbox').first();
  // The label is read before the form closes, because the day is needed later to move the clock.
  const picked = (await day.getAttribute('aria-label'))!;
  await day.click();
  await button(page, '已选择了1天').click();
  await submitBooking(page);
  await expect(page.getByRole('heading', { name: '提交成功' })).toBeVisible();
  expect(standing(world, me).trainDays).toBe(0);
  await button(page, '完成').click();
  await button(page, '开通记录').click();
  await expect(page.getByText(text)).toBeVisible();

  // Takes the first number as the month and the second as the day: 5月12日 gives 5 and 12. A label
  // that began with the year would break this.
  const [month, date] = picked.match(/\d+/g)!.map(Number);
  // Moves the service's time to the chosen day, which also ends the review.
  for (let hours = 0; hours < 24 * 31; hours += 1) {
    const now = world.now();
    // `getMonth()` counts from 0, so May is 4 and needs the added 1. If the day never matches, the
    // loop ends after 24 × 31 = 744 steps.
    if (now.getMonth() + 1 === month && now.getDate() === date) break;
    world.skip(1);
  }
  // A page made by `browser` has its own storage, so the two members stay signed in side by side.
  const other = await browser.newPage();
  const viewer = world.member('he-jingchuan');
  await open(other, viewer.phone, 'Home');
  await expect(other.getByText(viewer.name)).toBeVisible();
  await expect(other.getByText(text)).toBeVisible();
  // Opening the card is the visit that the owner's record counts below.
  await other.getByText(text).click();
  await expect(other.getByRole('heading', { name: me.name, exact: true })).toBeVisible();
  await other.close();
  // Leaves the record and opens it again, because it was loaded before the visit took place.
  await button(page, '返回').click();
  await button(page, '开通记录').click();
  await expect(page.getByText('累计访问1')).toBeVisible();
});

test('a member sends a new screenshot after a refusal and is rewarded', async ({
  page,
  service: { world },
}) => {
  const me = world.member('lin-zhixia');
  await open(page, me.phone, 'Mission');
  await button(page, '推荐一个靠谱的人').click();
  await expect(page.getByText('截图里看不到你的名字，请重新截一张')).toBeVisible();
  await button(page, '重新提交').click();
  await button(page, '确认上传').click();
  await expect(page.getByText('请先上传截图')).toBeVisible();

  await addPicture(page, '截图', photo('desk'));
  await button(page, '确认上传').click();
  await expect(page.getByText('已经收到截图，马上就看')).toBeVisible();
  await button(page, '返回').click();

  // Counted before the time moves on, as the reward is granted during that step.
  const coupons = couponsOf(world, me).length;
  world.skip(1);
  await button(page, '推荐一个靠谱的人').click();
  await expect(page.getByText('谢谢你，奖励已经发放')).toBeVisible();
  expect(couponsOf(world, me)).toHaveLength(coupons + 1);
  await button(page, '返回').click();
  await expect(button(page, '已领取')).toHaveCount(2);
});

test('a new membership applies at once: on an open partner’s page, to the daily limits and to the cups', async ({
  page,
  service: { world },
}) => {
  const me = world.member('chen-muye');
  me.verified.realname = 'approved';
  // Uses up the day's contacts whatever the limit is, so a changed limit doesn't break the test.
  while (allowed(world, me, 'introductions')) use(world, me, 'introductions');
  await open(page, me.phone, 'HomeDetail', { userId: world.member('ye-qinghe').id });
  await button(page, '极速联系').click();
  await button(page, '查看会员权益').click();
  await expect(page.getByText('每天 20 次').first()).toBeVisible();
  await page.getByRole('radio', { name: /季卡/ }).click();
  await button(page, '开通季卡').click();
  await button(page, '立即支付').click();
  await outside(page).getByText('确认付款').click();
  await button(page, '完成').click();
  await button(page, '返回').click();
  await expect(page.getByRole('img', { name: 'VIP会员' })).toBeVisible();

  await page.getByRole('tab', { name: '合伙人' }).click();
  // The partner's page has stayed open since before the purchase. The same press that met the
  // limit must now lead to the contact form without a reload.
  await button(page, '极速联系').click();
  await expect(page.getByRole('heading', { name: '极速联系' })).toBeVisible();
  expect(cups(world, me).record().daily.vip_limit).toBeGreaterThan(0);
});

test('a member who reaches the limit of moments buys a membership and continues on the same page', async ({
  page,
  service: { world },
}) => {
  const me = world.member('lin-zhixia');
  me.vip = false;
  // Three uses reach the daily limit of somebody without a membership, which is why `vip` is
  // switched off first.
  for (let time = 0; time < 3; time++) use(world, me, 'moments');
  await open(page, me.phone, 'Moments');
  await button(page, '+发布').click();
  await button(page, '查看会员权益').click();
  // Matches whichever card is chosen beforehand, such as 开通月卡 or 开通季卡.
  await button(page, /^开通.卡$/).click();
  await button(page, '立即支付').click();
  await outside(page).getByText('确认付款').click();
  await button(page, '完成').click();
  await button(page, '返回').click();
  await button(page, '+发布').click();
  await expect(page.getByRole('heading', { name: '今天想说点什么？' })).toBeVisible();
});
