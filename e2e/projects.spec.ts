/*
 * Browser tests of projects: publishing and editing one, following and commenting on it, returning
 * to the list, and reading as a guest. The publishing test takes the new project out of `world`
 * and keeps that object to check its state and the order of its pictures as the pages change it.
 * Slow and failing requests are staged in the browser with `page.route`, and each such route is
 * used once so that the next attempt gets through. The owner's page stays open while another
 * member acts in a second one, and must then show what has happened.
 */
import { join } from 'node:path';
import type { Page, Route } from '@playwright/test';
import { catchUp } from '../service/reviews';
import type { Project } from '../service/world';
import { addPicture, addPlan, choose, photo } from './forms';
import { button, expect, open, test } from './journey';

/**
 * The file's name matters too: the form shows it on the button once the plan is chosen.
 */
const plan = join(__dirname, '../service/plans/pai-chan-zhu-shou.pdf');

/** The accessible name of a row contains its whole text. */
const row = (page: Page, text: string) => page.getByRole('button').filter({ hasText: text }).first();

test('a member publishes a project and sorts its pictures; another follows, comments and writes to the owner', async ({
  page,
  browser,
  service: { world },
}) => {
  const [owner, reader] = [world.member('lin-zhixia'), world.member('he-jingchuan')];
  const text =
    '交接班最怕漏一句话。我们把它做成一段三十秒的语音，机器写成三行字，白班的人进门先看到，再也不用翻本子找昨晚的事。';
  await open(page, owner.phone, 'MyIdea', { showEdit: true });
  await button(page, '+ 发布项目').click();
  await button(page, '发布项目').click();

  await addPicture(page, '选择项目logo', photo('desk'));
  await page.getByRole('textbox', { name: '项目名称' }).fill('三十秒交接班');
  // Where no option is given, the test doesn't depend on which one is taken. '2人' is named because
  // `partners: 2` is checked below.
  await choose(page, '已投资金');
  await choose(page, '所在城市');
  await choose(page, '合伙人数', '2人');
  await page.getByRole('textbox', { name: '项目简介' }).fill(text);
  // The pictures are added one after the other, since the checks of their order rely on the order
  // of adding.
  for (const name of ['workshop', 'whiteboard', 'prototype']) await addPicture(page, '添加图片', photo(name));
  await expect(button(page, '第 3 张图片，共 3 张')).toBeVisible();
  // The team's size is left out on purpose, so this click must be refused.
  await button(page, '确认发布').click();
  await expect(page.getByText('团队人数不能为空')).toBeVisible();
  await choose(page, '团队人数');

  await button(page, '商业BP 待上传').click();
  await button(page, '上传商业计划书').click();
  await addPlan(page, plan);
  // Changes made during the plan's upload must be kept.
  let arrive = () => {};
  // A promise runs its function at once, so `arrive` is the real `resolve` before anything can
  // call it. The empty function above only gives the variable a value to start with.
  const onItsWay = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  // Holds the plan's upload until `arrive` is called. The route has to be set before the click
  // that starts the upload.
  await page.route('**/micro/upload', (route) => onItsWay.then(() => route.continue()), { times: 1 });
  await button(page, '确认上传').click();
  await button(page, '修改').click();
  await button(page, '更改查看权限').click();
  await button(page, '全部可见').click();
  await expect(page.getByText('查看权限：全部可见')).toBeVisible();
  arrive();
  await expect(button(page, '商业BP pai-chan-zhu-shou.pdf')).toBeVisible();

  // After a failed upload the form is unchanged.
  await page.route('**/micro/upload', (route) => route.abort(), { times: 1 });
  // Publishing starts an upload as well, and this one is aborted. The route is used up by it, so
  // the next click gets past this point.
  await button(page, '确认发布').click();
  await expect(page.getByText('上传失败，请检查网络后重试')).toBeVisible();
  // If the answer is lost, publishing again doesn't create a second project.
  const lose = async (route: Route) => {
    // The service handles the request and answers it; only then does the browser learn of a
    // failure.
    await route.fetch();
    await route.abort();
  };
  // The `$` keeps the route to the address of the collection itself, so a longer address below
  // `/ideas/` would pass untouched.
  await page.route(/\/ideas$/, lose, { times: 1 });
  await button(page, '确认发布').click();
  await expect(page.getByText(/^请检查当前的网络连接/)).toBeVisible();
  await button(page, '确认发布').click();

  await expect(page.getByRole('heading', { name: '我的项目' })).toBeVisible();
  await expect(row(page, '三十秒交接班')).toBeVisible();
  // `others` takes any further project of the same title, so an empty list proves that the
  // repeated publishing made no copy.
  const [project, ...others] = world.projects.filter(({ title }) => title === '三十秒交接班') as [Project];
  expect(others).toEqual([]);
  expect(project).toMatchObject({
    partners: 2,
    text,
    state: 'pending',
    plan: { permission: 'everyone' },
  });
  // The three values are taken out before the edit, because the order in `project.photos` is about
  // to change.
  const [first, second, third] = project.photos;
  catchUp(world, Number.POSITIVE_INFINITY);

  await button(page, '编辑').first().click();
  // From first, second, third this makes first, third, second. The moved picture is now the 2nd,
  // hence the other name in the next line, which makes it third, first, second.
  await button(page, '第 3 张图片，共 3 张').press('ArrowLeft');
  await button(page, '第 2 张图片，共 3 张').press('ArrowLeft');
  await button(page, '确认发布').click();
  await expect(page.getByRole('heading', { name: '我的项目' })).toBeVisible();
  // There is no further `catchUp` after the edit, so a mere change of order must leave the project
  // accepted. The heading is awaited first because this check doesn't retry.
  expect(project).toMatchObject({ photos: [third, first, second], state: 'accepted' });

  const other = await browser.newPage();
  await open(other, reader.phone, 'IdeaDetail', { ideaId: project.id });
  await expect(other.getByRole('heading', { name: '三十秒交接班' })).toBeVisible();
  await button(other, '关注').click();
  await expect(button(other, '1人关注')).toBeVisible();
  await button(other, '评论').click();
  await other.getByRole('textbox', { name: '评论' }).fill('方言能听懂吗？');
  await button(other, '发表评论').click();
  await expect(other.getByText('方言能听懂吗？')).toBeVisible();
  await other
    .getByRole('button')
    .filter({ hasText: owner.name })
    .filter({ hasText: owner.company })
    .first()
    .click();
  await button(other, '发私信').click();
  await other.getByRole('textbox', { name: '输入消息' }).fill('想去厂里看看');
  await button(other, '发送').click();

  // This page was loaded before the comment was written, so opening the project has to fetch it.
  await row(page, '三十秒交接班').click();
  await expect(page.getByText('方言能听懂吗？')).toBeVisible();
  // Waiting for the heading before going back makes sure that the click belongs to the page meant
  // and not to one that is just closing.
  for (const title of ['项目详情', '我的项目']) {
    await expect(page.getByRole('heading', { name: title })).toBeVisible();
    await button(page, '返回').click();
  }
  await page.getByRole('tab', { name: /交流/ }).click();
  await expect(page.getByRole('button', { name: /何景川.*想去厂里看看/ })).toBeVisible();
});

test('changes on a project’s page show in the list, which keeps its scroll position', async ({
  page,
  service: { world },
}) => {
  const me = world.member('lin-zhixia');
  await open(page, me.phone, 'Idea');
  await page.getByRole('tab', { name: '找合伙' }).click();
  const far = row(page, '手机拍一圈就量好房');
  await far.scrollIntoViewIfNeeded();
  // '3条评论' gives 3. If the row had no such text, the result would be `NaN` and the check of the
  // new count would fail.
  const count = Number(/(\d+)条评论/.exec((await far.textContent()) ?? '')?.[1]);
  // The box is measured from the viewport's edge, so an equal box later means that the list is
  // scrolled to the same place.
  const place = await far.boundingBox();
  await far.click();
  await page.getByText('来谈谈你的想法').click();
  await button(page, '发表评论').click();
  await expect(page.getByText('评论不能为空')).toBeVisible();
  const comment = page.getByRole('textbox', { name: '评论' });
  await comment.fill('按天租可以吗');
  // Leaves the comment unsent; the text has to be there when the field is opened again.
  await button(page, '返回').click();
  await page.getByText('来谈谈你的想法').click();
  await expect(comment).toHaveValue('按天租可以吗');
  // The second click of the double click doesn't press anything on the page below.
  await button(page, '发表评论').dblclick();
  await expect(page.getByText('评论已经发布')).toBeVisible();
  await button(page, '返回').click();
  // Exactly one more, so the double click must not publish the comment twice either.
  await expect(far).toContainText(`${count + 1}条评论`);
  expect(await far.boundingBox()).toEqual(place);
});

test('a guest reads the first page of projects and is asked to sign in for more', async ({ page }) => {
  // Goes to the page directly instead of through `open`, which would need a member's phone number.
  await page.goto('/?open=Idea');
  await page.getByRole('tab', { name: '找合伙' }).click();
  await row(page, '条评论').click();
  await expect(page.getByText('你当前没有登录，不能访问此页面')).toBeVisible();
  await button(page, '取消').click();
  await expect(button(page, '+发布')).toBeHidden();
  await button(page, '登录后，遇见合伙人，登录或注册').last().click();
  await expect(page.getByRole('textbox').first()).toBeVisible();
});
