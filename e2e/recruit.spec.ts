/*
 * Browser tests of a need for a partner, a business listing and an article, each followed from its
 * author to a second member. In the first two the author then returns to see the answer or the
 * application. The tests also look at the service's records through `listings` and `posts`, and
 * change them directly to set up the next part. Failures come from `faults`, each limited to one
 * request, so repeating the step is part of what is tested.
 */
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { posts } from '../service/projects/posts';
import { listings } from '../service/recruit/recruits';
import { addPicture, addPlan, choose, photo } from './forms';
import { button, expect, open, test } from './journey';

/**
 * The file's name is checked later as the title of the listing's plan.
 */
const plan = join(__dirname, '../service/plans/pai-chan-zhu-shou.pdf');

const heading = (page: Page, name: string | RegExp) => page.getByRole('heading', { name });
const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });
/**
 * A name matches as a part of the label here, so it has to be distinctive: Playwright refuses to
 * fill when two fields match.
 */
const field = (page: Page, name: string) => page.getByRole('textbox', { name });

/** The first need in the visible list. */
const firstNeed = (page: Page) =>
  page.getByRole('heading', { name: /^TA/ }).and(page.locator(':visible')).first();

test('a member publishes a need and puts it on top; another one shows interest and gets an answer', async ({
  page,
  browser,
  service: { world },
}) => {
  const [owner, other] = [world.member('lin-zhixia'), world.member('chen-muye')];
  await open(page, owner.phone, 'PositionIndex');
  await button(page, '+发布').click();
  await button(page, '找合伙人').click();
  // The role is named because the need's heading in the list is made from it.
  await choose(page, '想找什么角色', '财务合伙人');
  await choose(page, '经验');
  await choose(page, '回报', '面谈');
  await field(page, '对他的要求').fill('管过三家以上小厂的账');
  await button(page, '提交').click();
  await expect(heading(page, '你在找什么？')).toBeVisible();
  await button(page, '返回').click();

  await tab(page, '找牛人').click();
  await expect(firstNeed(page)).toHaveText('TA正在找财务合伙人');
  await button(page, 'VIP 限时置顶').click();
  await page.getByRole('switch', { name: /财务合伙人/ }).click();
  await button(page, '提交').click();
  // The timer's name gives only a rough time, so the seconds that pass during the test don't
  // matter.
  await expect(page.getByRole('timer').and(page.locator(':visible')).first()).toHaveAccessibleName(
    '还有约30分钟',
  );

  const reader = await browser.newPage();
  await open(reader, other.phone, 'PositionIndex');
  await tab(reader, '找牛人').click();
  await firstNeed(reader).click();
  await button(reader, '感兴趣').click();
  await field(reader, '先介绍一下你自己').fill('在苏州做了十年代账');
  await field(reader, '你能带来什么').fill('一套小厂的成本表');
  await button(reader, '提交').click();
  await expect(reader.getByText('已经提交')).toBeVisible();
  // The disabled button keeps a member from showing interest in the same need twice.
  await expect(button(reader, '感兴趣')).toBeDisabled();
  await button(reader, '返回').click();
  // The `$` keeps to the buttons that end in this text, such as '1人感兴趣'; the visible ones are
  // needed because lists of other tabs can be on the page as well.
  const row = reader.getByRole('button', { name: /人感兴趣$/ }).and(reader.locator(':visible'));
  await expect(row.first()).toHaveAccessibleName('1人感兴趣');

  // The owner's page was loaded before anybody showed interest, so it is opened again.
  await open(page, owner.phone, 'PositionIndex');
  await tab(page, '找牛人').click();
  await firstNeed(page).click();
  await button(page, /^感兴趣的人/).click();
  await expect(page.getByText('在苏州做了十年代账')).toBeVisible();
  await button(page, '和TA聊聊').click();
  await field(page, '输入消息').fill('这周见一面？');
  await button(page, '发送').click();
  await expect(page.getByText('这周见一面？')).toBeVisible();
});

test('a business publishes a listing with documents and pictures, and sees its applicants', async ({
  page,
  browser,
  service: { world, faults },
}) => {
  const [owner, other] = [world.member('lin-zhixia'), world.member('chen-muye')];
  await open(page, owner.phone, 'MyRecruit');
  await button(page, '+新增入驻').click();
  // The highest investment of 9000 is below the lowest of 20000 on purpose, and is corrected after
  // the refusal. `as const` makes each entry a pair, which gives `name` and `text` their types.
  for (const [name, text] of [
    ['项目名称', '早点铺的第二个灶'],
    ['项目口号', '五点半出第一笼'],
    ['最小投入', '20000'],
    ['最高投入', '9000'],
    ['主营产品', '包子和豆浆'],
    ['面向人群', '上早班的人'],
    ['当前规模', '2'],
    ['项目核心和亮点', '一个灶 两个人\n用 POS machine 记账'],
  ] as const) {
    await field(page, name).fill(text);
  }
  // No option is given, so nothing below may rely on a particular value of these fields.
  for (const name of ['项目行业', '我的角色', '合伙城市', '合伙方式', '成立时间', '总部城市'])
    await choose(page, name);
  await button(page, '上架时长 首次上架招募时长').click();
  await button(page, '确定').click();
  // Both groups of pictures use the same name for their button, so the two licences have to be
  // added first to land in the first group.
  for (const name of ['licence-business', 'licence-copyright'])
    await addPicture(page, '添加图片', photo(name));
  // The first group of pictures is full and has no button any more, so these are added to the second one.
  for (const name of ['workshop', 'whiteboard', 'prototype']) await addPicture(page, '添加图片', photo(name));
  await button(page, '招商手册').click();
  await addPlan(page, plan);
  await button(page, '确认发布').click();
  await expect(page.getByText('最高投入不能小于最小投入')).toBeVisible();
  await field(page, '最高投入').fill('90000');
  // The listing is created only once, even if the next page fails to load.
  faults.add({ on: /GET \/projects\/my/, times: 1, status: 500, body: {} });
  // The listing is created, but the list on the next page fails once. Loading that list again must
  // be enough, without publishing a second time.
  await button(page, '确认发布').click();
  await expect(heading(page, '我的招募')).toBeVisible();
  await button(page, /重新加载|点我重试/).click();
  await expect(button(page, /早点铺的第二个灶/)).toBeVisible();

  const mine = listings(world).filter(({ title }) => title === '早点铺的第二个灶');
  // Has to come before `mine[0]!`: it fails the test if there is no listing or more than one.
  expect(mine).toHaveLength(1);
  const listing = mine[0]!;
  // The highlights were typed as '一个灶 两个人', a line break and '用 POS machine 记账'. The blanks next
  // to Chinese characters are gone, while the one between the two English words stays.
  expect(listing).toMatchObject({
    licenses: [expect.any(String), expect.any(String)],
    highlights: '一个灶两个人用POS machine记账',
    partner_money_max: 90000,
    bp: { title: 'pai-chan-zhu-shou.pdf' },
  });
  // Keeps the pictures as they were before the move; `listing` is the service's own object and
  // changes with the edit.
  const [first, second, third] = listing.onepagers;
  await open(page, owner.phone, 'RecruitDetail', { recruitId: listing.id });
  await button(page, '编辑').click();
  // One step to the left turns first, second, third into first, third, second.
  await button(page, '第 3 张图片，共 3 张').press('ArrowLeft');
  await button(page, '确认发布').click();
  // Waits for the listing's page before looking at the record, since the plain `expect` below
  // checks only once.
  await expect(heading(page, '行业相关资质')).toBeVisible();
  expect(listing.onepagers).toEqual([first, third, second]);

  // Sets the state in the service's record directly, so that the other member can apply without
  // further steps by the owner.
  listing.status = 'active';
  const applicant = await browser.newPage();
  await open(applicant, other.phone, 'RecruitDetail', { recruitId: listing.id });
  await button(applicant, '我要报名').click();
  await field(applicant, '你现在做什么').fill('开过两年早点车');
  await choose(applicant, '你在哪个城市');
  await choose(applicant, '什么时候可以开始', '一个月内');
  await button(applicant, '提交').click();
  await expect(button(applicant, '已报名')).toBeDisabled();

  await open(page, owner.phone, 'RecruitDetail', { recruitId: listing.id });
  const audience = button(page, /1人已报名/);
  await expect(audience.getByRole('img', { name: '有新的报名' })).toBeVisible();
  await audience.click();
  // The city was chosen without naming one, so the pattern leaves the middle part open.
  await expect(page.getByText(/^开过两年早点车\/.+\/一个月内$/)).toBeVisible();
  await button(page, '返回').click();
  // The button has to be back first. Otherwise the check for the missing mark would already pass
  // while the page is still changing.
  await expect(audience).toBeVisible();
  await expect(audience.getByRole('img', { name: '有新的报名' })).toBeHidden();
});

test('an article survives a refusal and is published from its draft; others read it without its scripts', async ({
  page,
  service: { world, faults },
}) => {
  const [author, reader] = [world.member('lin-zhixia'), world.member('chen-muye')];
  await open(page, author.phone, 'RichCompose');
  const text = field(page, '正文');
  await field(page, '标题').fill('开店第一年');
  await text.click();
  // Inserts the text at the cursor without pressing single keys. Bold is switched on between the
  // two parts, so only '写清楚' becomes bold.
  await page.keyboard.insertText('押金要');
  await button(page, '加粗').click();
  await page.keyboard.insertText('写清楚');
  await addPicture(page, '插入图片', photo('cafe'));

  faults.add({ on: /POST \/articles/, times: 1, status: 500, body: { error: '现在存不下来' } });
  await button(page, '返回').click();
  // The editor has a button of the same name, so `last()` picks the one in the question that
  // appears on going back.
  await button(page, '保存').last().click();
  await expect(page.getByText('现在存不下来')).toBeVisible();
  await expect(text).toHaveText('押金要写清楚');
  // The text is still there after an expired sign-in, which closes the editor.
  faults.add({ on: /POST \/articles/, times: 1, status: 401, body: { error: '登录已过期' } });
  await button(page, '保存').click();
  await button(page, '草稿').click();
  await expect(field(page, '手机号')).toBeVisible();
  await open(page, author.phone, 'RichCompose');
  // Both attempts to save were answered with an error, so the text can't come from a draft stored
  // by the service.
  await expect(text).toHaveText('押金要写清楚');
  await button(page, '返回').click();
  await button(page, '保存').last().click();
  // This time nothing stands in the way, so the draft is saved and the editor closes.
  await expect(text).toBeHidden();

  await open(page, author.phone, 'RichCompose');
  // Now the text comes from the saved draft, and its formatting must have been kept too; 700 is
  // the weight of bold text.
  await expect(text.getByText('写清楚')).toHaveCSS('font-weight', '700');
  await button(page, '保存').click();
  await button(page, '发布').click();
  await expect(page.getByText('文章已发布')).toBeVisible();
  const article = posts(world)[0]!;
  // The post's text is the title, a line break and the body, without any markup or picture.
  expect(article).toMatchObject({ by: author, text: '开店第一年\n押金要写清楚' });

  // Even a script that wasn't removed from the article can't reach the app's page.
  article.article!.html +=
    '<script>parent.document.title = "taken"</script><img src="x" onerror="parent.document.title = \'taken\'">';
  // Opened after the article was changed in the service, so that the reader gets the changed
  // content.
  await open(page, reader.phone, 'Moments');
  // Playwright scrolls to a link before clicking it, which would stop the tab's animation halfway.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.getByRole('tab', { name: '干货' }).click();
  await page.getByRole('link', { name: /阅读全文/ }).click();
  const frame = page.frameLocator('iframe[title="网页"]');
  await expect(frame.getByRole('heading', { name: '开店第一年' })).toBeVisible();
  // Waits until the article's content is shown, which gives the added script and picture time to
  // act before the title is read.
  await expect(frame.getByRole('img').first()).toBeVisible();
  expect(await page.title()).not.toBe('taken');
});
