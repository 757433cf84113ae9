/*
 * Plays three long stories in which one member's actions must show up for another. Each test opens
 * a second page for the other person and passes back and forth between the two, so the order of
 * steps matters: a later tap relies on a project, message or request made earlier. The service's
 * world supplies names and phone numbers and lets pending reviews finish at once. Locators by role
 * and visible text join the steps together.
 */
import type { Page } from '@playwright/test';
import { agent } from '../service/agent/agent';
import { catchUp } from '../service/reviews';
import { addPicture, choose, createAccount, photo } from './forms';
import { button, expect, open, start, test } from './journey';

// A day of three members, each of whom uses several features in a row, only by taps.

const tab = (page: Page, name: string) => page.getByRole('tab', { name: new RegExp(`${name}$`) });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
/** The accessible name of a row contains its whole text. */
const row = (page: Page, text: string) =>
  page.getByRole('button').filter({ hasText: text }).filter({ visible: true }).first();

/** Goes back from the pages with these titles, until the tabs are visible. */
async function backToTabs(page: Page, ...titles: string[]) {
  // The titles go from the topmost page down, such as event, club, list of clubs. Waiting for each
  // heading keeps the next tap from hitting the page that is just closing.
  for (const title of titles) {
    await expect(heading(page, title)).toBeVisible();
    await button(page, '返回').click();
  }
  await expect(tab(page, '我的')).toBeVisible();
}

test('a founder publishes a project, finds a partner through the host, takes the project to an event and writes about it', async ({
  page,
  browser,
  service: { world },
}) => {
  Object.assign(agent(world).pace, { step: 60, piece: 5 });
  const me = world.member('lin-zhixia');
  await open(page, me.phone, 'Home');

  await tab(page, '项目').click();
  await button(page, '+发布').click();
  await button(page, '发布项目').click();
  await addPicture(page, '选择项目logo', photo('desk'));
  await field(page, '项目名称').fill('三十秒交接班');
  await choose(page, '已投资金');
  await choose(page, '团队人数');
  await choose(page, '所在城市');
  await choose(page, '合伙人数', '2人');
  await field(page, '项目简介').fill(
    '交接班最怕漏一句话。我们把它做成一段三十秒的语音，机器写成三行字，白班的人进门先看到，再也不用翻本子找昨晚的事。',
  );
  for (const name of ['workshop', 'whiteboard', 'prototype']) await addPicture(page, '添加图片', photo(name));
  await expect(button(page, '第 3 张图片，共 3 张')).toBeVisible();
  await button(page, '确认发布').click();
  await expect(row(page, '三十秒交接班')).toBeVisible();
  // Settles the reviews that are pending, with infinity as the time, so the new project needn't
  // wait before it is taken to an event.
  catchUp(world, Number.POSITIVE_INFINITY);
  await backToTabs(page, '我的项目');

  await tab(page, '合伙人').click();
  await button(page, '进入智能终端').click();
  await expect(page.getByTestId('agent-reply-sheet').getByText(/ · 对你说$/)).toBeVisible();
  await field(page, '日咖夜酒消息输入框').fill('懂制造业销售的人，最好在苏州');
  await button(page, '发送消息').click();
  // A locator is looked up each time it is used, so it can be defined before the coaster exists.
  const coaster = button(page, /^人物杯垫：/).first();
  await button(page, '开杯继续查找').click();
  await button(page, '确认开杯').click();
  // The test can't know whom the agent will suggest, so it cuts the name out of the label: what
  // follows 人物杯垫： is used for the link and the headings below. Reading the attribute also waits
  // for the coaster to appear.
  const name = ((await coaster.getAttribute('aria-label')) ?? '').replace('人物杯垫：', '');
  await coaster.click();
  await page.getByRole('link', { name: `查看${name}的个人主页` }).click();
  await expect(heading(page, name)).toBeVisible();
  await button(page, '极速联系').click();
  await field(page, '联系内容').fill('周四的晚饭一起去吗？');
  await button(page, '确认发送').click();
  // Sending closes the contact page by itself, so the profile is visible again and one tap on 返回
  // leads to the coaster.
  await expect(heading(page, name)).toBeVisible();
  await button(page, '返回').click();
  await expect(coaster).toBeVisible();
  await button(page, '返回').click();
  await button(page, '速配会').click();
  const club = world.club('shang-hai-zhou-si').name;
  const dinner = '周四晚饭：十二位创始人';
  await row(page, club).click();
  await row(page, dinner).click();
  // Two of three steps are done before the registration. Registering with the project completes
  // the third, and the same heading must then show 3/3.
  await expect(heading(page, '项目参与进度(2/3)')).toBeVisible();
  await button(page, '带项目报名').click();
  await button(page, '报名活动').click();
  await row(page, '三十秒交接班').click();
  await button(page, '确定').click();
  await expect(heading(page, '项目参与进度(3/3)')).toBeVisible();
  await backToTabs(page, dinner, club, '速配会');

  await button(page, /^动态/).click();
  await button(page, '+发布').click();
  await button(page, '项目进展').click();
  await field(page, '今天的进展').fill('周四带着三十秒交接班去吃饭。');
  await button(page, '选择项目 请选择').click();
  await row(page, '三十秒交接班').click();
  await button(page, '提交').click();
  // Either button may lead away from here. The locator accepts both, and first() leaves one
  // element to click if both are found.
  await button(page, '返回').or(button(page, '关闭')).first().click();
  await expect(page.getByText('周四带着三十秒交接班去吃饭。').first()).toBeVisible();

  // A page from browser.newPage has a browser context of its own, so the second member's sign-in
  // and storage don't touch those of the first.
  const other = await browser.newPage();
  await open(other, world.member('chen-muye').phone, 'Home');
  await button(other, /^动态/).click();
  await expect(other.getByText('周四带着三十秒交接班去吃饭。').first()).toBeVisible();
});

test('an investor reads a business plan, joins the project’s investor group and writes a note', async ({
  page,
  browser,
  service: { world },
}) => {
  const [me, owner] = [world.member('he-jingchuan'), world.member('lin-zhixia')];
  const group = world.project('pai-chan-zhu-shou').investor_group!;
  // Takes the investor out of the group before the page opens, so that there is something to apply
  // for. The group lists its members by slug. If the slug isn't in it, the filter changes nothing.
  group.members = group.members.filter((slug) => slug !== me.slug);
  await open(page, me.phone, 'Home');
  await tab(page, '项目').click();
  await page.getByRole('tab', { name: '找合伙' }).click();
  await row(page, '排产助手').click();
  await row(page, '排产助手商业计划书.pdf').click();
  await expect(page.getByRole('img', { name: '第1页' })).toBeVisible();
  await button(page, '返回').click();

  await button(page, '报名加入 >').click();
  await field(page, '你关注这个项目的哪一点').fill('三家试点厂还在不在用');
  await choose(page, '单笔可投', '100万-500万');
  await button(page, '提交').click();
  await expect(page.getByText('已提交，等待审核')).toBeVisible();

  const other = await browser.newPage();
  await open(other, owner.phone, 'Profile');
  await button(other, /^我的项目/).click();
  await row(other, '排产助手').click();
  await button(other, '查看报名 >').click();
  // The owner sees both answers in one line, joined by a slash: the typed reason and the chosen
  // amount.
  await expect(other.getByText('三家试点厂还在不在用/100万-500万')).toBeVisible();
  await button(other, '和TA聊聊').first().click();
  await field(other, '输入消息').fill('周六来厂里看看？');
  await button(other, '发送').click();

  await button(page, '返回').click();
  await tab(page, '交流').click();
  // The row is found by the owner's latest message, so this tap also waits until the message has
  // arrived in the investor's list.
  await row(page, '周六来厂里看看？').click();
  await field(page, '输入消息').fill('九点到');
  await button(page, '发送').click();
  await expect(other.getByText('九点到')).toBeVisible();
  await button(page, '返回').click();

  // Until here the application is waiting for its review. This call decides it, and the project
  // opened next must show 你已加入.
  catchUp(world, Number.POSITIVE_INFINITY);
  await tab(page, '项目').click();
  await row(page, '排产助手').click();
  await expect(page.getByText('你已加入')).toBeVisible();
  await page.getByRole('link', { name: /^总共\d+条历史动态 >$/ }).click();
  await button(page, '发布最新动态').click();
  await field(page, '今天的进展').fill('夜班真的在用，白板擦干净了。');
  await button(page, '提交').click();
  // The search is limited to the page with this name. The project page shows the same sentence and
  // is checked separately after the way back.
  await expect(page.getByRole('main', { name: '历史动态' }).getByText('白板擦干净了')).toBeVisible();
  await button(page, '返回').click();
  await expect(page.getByRole('main', { name: '项目详情' }).getByText('白板擦干净了')).toBeVisible();
});

test('a new member signs up, is found by their skills and makes a first friend', async ({
  page,
  browser,
  service: { world },
}) => {
  const finder = world.member('chen-muye');
  await start(page);
  await button(page, '同意').click();
  await tab(page, '我的').click();
  await createAccount(page, '13912345678');
  await addPicture(page, '上传头像', photo('cafe'));
  await field(page, '姓名').fill('沈一诺');
  await page.getByRole('radio', { name: '女士' }).click();
  for (const name of ['城市', '行业']) {
    // The picker is confirmed without a choice, so this person gets the values that are
    // preselected.
    await button(page, `${name} 请选择所在${name}`).click();
    await button(page, '确定').click();
  }
  await field(page, '介绍').fill('做了六年社区面馆，想找懂供应链的伙伴');
  await button(page, '下一步').click();
  await page.getByRole('checkbox', { name: '餐饮供应链' }).click();
  await button(page, '下一步').click();
  // The two steps for skills look alike, one for what is wanted and one for what is offered.
  // Looking inside the second page makes the click wait for it.
  const offers = page.getByRole('main', { name: '你提供的技能和资源' });
  await offers.getByRole('checkbox', { name: '门店选址' }).click();
  await button(page, '提交').click();
  await page.getByRole('dialog', { name: 'Kinmora会员服务' }).getByRole('button', { name: '取消' }).click();
  await expect(page.getByRole('tab', { name: '合伙人', selected: true })).toBeVisible();

  const other = await browser.newPage();
  await open(other, finder.phone, 'Home');
  await button(other, '搜合伙人').click();
  // The words come from the introduction that was typed during the sign-up, not from the name, so
  // the new profile must already be searchable.
  await other.getByRole('searchbox').fill('社区面馆');
  await row(other, '沈一诺').click();
  await expect(heading(other, '沈一诺')).toBeVisible();
  await button(other, '加好友').click();
  await expect(button(other, '等待通过')).toBeVisible();

  // This page has stayed open since the sign-up. The other page has shown 等待通过 by now, so the
  // request exists before the new member looks for it.
  await tab(page, '交流').click();
  await button(page, /通讯录$/).click();
  await button(page, /好友请求/).click();
  await button(page, '接受').click();
  await button(page, '返回').click();
  await row(page, finder.name).click();
  await button(page, '发私信').click();
  await field(page, '输入消息').fill('谢谢你来找我');
  await button(page, '发送').click();

  // Two steps back, from the profile and from the search, uncover the tabs again.
  await button(other, '返回').click();
  await button(other, '返回').click();
  await tab(other, '交流').click();
  await expect(row(other, '谢谢你来找我')).toBeVisible();
});
