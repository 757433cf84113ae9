/*
 * Drives clubs and events through the browser as sample members, from joining and registering to
 * proposing, cancelling, checking in and reviewing. Each test takes its member from `world`, the
 * data of the service in the test's own process, and opens a screen with `open`. It then works
 * through buttons and fields as a member would. Besides the texts on the page, the first two tests
 * check the objects in `world`, which the page's requests have changed by then.
 */
import type { Page } from '@playwright/test';
import { meetups } from '../service/events/meetups';
import { catchUp } from '../service/reviews';
import { addPicture, photo } from './forms';
import { button, expect, open, test } from './journey';

/**
 * Opens the wheels of the last button whose name starts with `field` and confirms what they show.
 * `nextYear` first moves the first wheel down by one step. `field` goes into a pattern as it is,
 * so characters with a meaning in patterns would need escaping.
 */
async function choose(page: Page, field: string, { nextYear = false } = {}) {
  await button(page, new RegExp(`^${field}`))
    .last()
    .click();
  if (nextYear) await page.getByRole('slider').first().press('ArrowDown');
  await button(page, '确定').click();
}

test('a member joins a club, registers a project for its next event and cancels that', async ({
  page,
  service: { world },
}) => {
  const me = world.member('lin-zhixia');
  await open(page, me.phone, 'Group');
  await page.getByRole('button').filter({ hasText: '深圳样机之夜' }).click();
  await button(page, '+加入我们').click();
  await expect(page.getByText('太棒了！组织的队伍又壮大啦！')).toBeVisible();
  await expect(button(page, '已加入')).toBeVisible();

  const event = meetups(world).find(({ title }) => title.startsWith('周四晚饭'))!;
  await open(page, me.phone, 'EventDetail', { eventId: event.id });
  // The hint serves as a probe for both states: it shows while the member hasn't registered and
  // must be gone afterwards.
  const howToJoin = page.getByText('点下方头像旁的“+”报名');
  await expect(howToJoin).toBeVisible();
  await button(page, '带项目报名').first().click();
  await button(page, '报名活动').click();
  await page.getByRole('button').filter({ hasText: '排产助手' }).first().click();
  await button(page, /^(确定|确认|报名)/).click();
  await expect(page.getByText('活动报名成功！请按时参加活动哦！')).toBeVisible();
  await expect(howToJoin).toBeHidden();
  // `event` is the service's own object, so it can be read without a request. The message awaited
  // above makes sure that the registration has been handled by now.
  expect(event.projects.map(({ owner }) => owner)).toContain(me.slug);

  await button(page, '取消报名').click();
  await button(page, '确定').dblclick();
  await expect(page.getByText('您已取消报名此活动')).toBeVisible();
  // The second tap of the double tap hasn't pressed anything below the question.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(event.projects.map(({ owner }) => owner)).not.toContain(me.slug);
});

test('a host proposes an event with three photos, gives it a better name and calls it off', async ({
  page,
  service: { world },
}) => {
  const me = world.member('lin-zhixia');
  // Sets the browser's time to tomorrow morning, so that the event begins after its review.
  await page.clock.setFixedTime(new Date(Date.now() + 86_400_000).setHours(9, 5));
  await open(page, me.phone, 'Event');
  await button(page, '发起活动').click();
  await page.getByRole('textbox', { name: '活动名称' }).fill('车间夜谈');
  for (const field of ['活动城市', '人数上限', '项目上限']) await choose(page, field);
  await choose(page, '时间 选择开始时间');
  // Both times are confirmed as the wheels offer them, so the end isn't later than the start and
  // the first submission below is refused.
  await choose(page, '时间 选择结束时间');
  await page.getByRole('textbox', { name: '场地名称' }).fill('恒越协作车间');
  await page.getByRole('textbox', { name: '场地具体地址' }).fill('苏州市相城区织梭路 6 号');
  await page.getByRole('checkbox', { name: '白板' }).click();
  await page
    .getByRole('textbox', { name: '活动介绍' })
    .fill(
      '晚上七点半，机器停了，我们搬几把椅子坐在产线中间，聊一聊今年最难的一张订单是怎么交出去的，每个人讲十分钟，讲完一起吃夜宵。',
    );
  // One at a time, because `addPicture` recognizes a new picture by comparing the page with the
  // pictures before it.
  for (const name of ['workshop', 'whiteboard', 'team']) await addPicture(page, '添加图片', photo(name));
  await button(page, '提交审核').click();
  await expect(page.getByText('结束时间应晚于开始时间')).toBeVisible();
  // '时间 ' with its space fits the buttons of both times, and `choose` takes the last one, the end.
  // A year more puts it after the start.
  await choose(page, '时间 ', { nextYear: true });
  await button(page, '提交审核').click();
  await expect(page.getByText('活动已提交，审核通过后即可发布')).toBeVisible();

  catchUp(world, Number.POSITIVE_INFINITY);
  const event = meetups(world).find(({ title }) => title === '车间夜谈')!;
  expect(event.venue.photos).toHaveLength(3);
  await open(page, me.phone, 'EventDetail', { eventId: event.id });
  await button(page, '编辑活动').click();
  await page.getByRole('textbox', { name: '活动名称' }).fill('车间夜谈：最难的一张订单');
  await button(page, '保存编辑').click();
  await expect(page.getByRole('heading', { name: '车间夜谈：最难的一张订单' })).toBeVisible();

  // The edit goes through the same call as the proposal, and opening the page again makes it load
  // the event as it is after that.
  catchUp(world, Number.POSITIVE_INFINITY);
  await open(page, me.phone, 'EventDetail', { eventId: event.id });
  await button(page, '取消活动').click();
  await page.getByRole('radio').nth(1).click();
  // The button that opens the question and the one that sends it have the same name, so this
  // second press is the one that submits the chosen reason.
  await button(page, '取消活动').click();
  await expect(page.getByText('取消申请已提交，请耐心等待')).toBeVisible();
  // `event` was found by its first title, but the rename and the cancellation change the object in
  // place, so the variable still shows the current state.
  expect(event.status).toBe('cancelled');
});

test('a participant checks in with a picture of the code and leaves a review that others read', async ({
  page,
  browser,
  service: { world },
}) => {
  const me = world.member('chen-muye');
  const event = meetups(world).find(({ status }) => status === 'happening')!;
  await page.goto('/pages/codes');
  // A screenshot is a PNG in memory, so it can be given to the file chooser without a file on
  // disk. It must be taken before the same page moves on to the event.
  const code = await page.locator('svg').first().screenshot();

  await open(page, me.phone, 'EventDetail', { eventId: event.id });
  await button(page, '扫码签到').click();
  // The wait starts before the click and is awaited after it. Started later, it could miss the
  // chooser.
  const chooser = page.waitForEvent('filechooser');
  await button(page, '从相册选二维码').click();
  await (await chooser).setFiles({ name: 'code.png', mimeType: 'image/png', buffer: code });
  await expect(page.getByText('已经成功签到此活动')).toBeVisible();

  await button(page, '评价反馈有礼').click();
  const tags = page.getByRole('checkbox');
  // Both steps use the same kind of controls, so the loop waits for the button with the step's own
  // name before it chooses anything. Locators look up their element at the time of the click, so
  // `tags.last()` finds a tag of the second step.
  for (const [step, tag] of [
    ['下一步(1/2)', tags.first()],
    ['下一步(2/2)', tags.last()],
  ] as const) {
    await expect(button(page, step)).toBeVisible();
    await page.getByRole('radio', { name: '满意', exact: true }).click();
    await tag.click();
    await button(page, step).click();
  }
  await button(page, '上传活动照片').click();
  await page.getByRole('textbox', { name: '评价' }).fill('反光背心我带回家了');
  await addPicture(page, '添加照片', photo('warehouse'));
  await button(page, '提交评价').click();
  await expect(page.getByText('反光背心我带回家了')).toBeVisible();

  // A page made by `browser` has its own context and storage, so the second member signs in
  // without ending the session of the first.
  const other = await browser.newPage();
  await open(other, world.member('lin-zhixia').phone, 'EventDetail', { eventId: event.id });
  await expect(other.getByText('反光背心我带回家了')).toBeVisible();
});

test('the page of a club shows its own data again after another club was open', async ({
  page,
  service: { world },
}) => {
  const heading = (name: string) => page.getByRole('heading', { name, exact: true });
  const [first, second] = [world.club('su-zhou-che-jian'), world.club('shang-hai-zhou-si')];
  await open(page, world.member('chen-muye').phone, 'GroupDetail', { groupId: first.id });
  await button(page, /^林知夏/).click();
  await page.getByRole('button').filter({ hasText: second.name }).first().click();
  await expect(heading(second.name)).toBeVisible();
  // The path was first club, member, second club. The first Back leads to the member and the
  // second to the first club, which must not show the name of the other one.
  await button(page, '返回').click();
  await button(page, '返回').click();
  await expect(heading(first.name)).toBeVisible();
});
