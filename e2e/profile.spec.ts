/*
 * Browser tests of what a member keeps on record: the profile, a job entry, a paid identity check
 * and a check of a work badge. Each test opens a page as a chosen member and shares the service's
 * `world` with it, so the same objects can be read in the test while the page changes them.
 * Failures are staged through `faults`, and a waiting review is brought to its result with
 * `catchUp`. The steps of a test build on one another, so their order matters.
 */
import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { catchUp } from '../service/reviews';
import { addPicture, photo } from './forms';
import { button, expect, open, test } from './journey';

/**
 * Without `exact`, Playwright matches a name as a part of the label, so '姓名' would also find
 * '真实姓名'.
 */
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });

test('a member changes picture, name, a tag and the WeChat id, and another member sees all four', async ({
  page,
  browser,
  service: { world, faults },
}) => {
  const me = world.member('chen-muye');
  await open(page, me.phone, 'CurrentProfile', { userId: me.id });

  await button(page, '更换头像').click();
  await addPicture(page, '更换头像', photo('desk'));
  await field(page, '姓名').fill('陈牧');
  // After a lost connection the changes are still there.
  const mend = faults.add({ on: /PUT \/users/, drop: true });
  await button(page, '保存').click();
  await expect(page.getByText('请检查当前的网络连接')).toBeVisible();
  // The fault was added without `times`, so it has to be ended by hand before the second save can
  // get through.
  mend();
  await button(page, '保存').click();
  await expect(page.getByRole('heading', { name: '陈牧', exact: true })).toBeVisible();

  // The button's own name is just '编辑', so it is looked up next to its label: `'..'` is XPath for
  // the parent element.
  await page.getByText('创业标签').locator('..').getByRole('button', { name: '编辑' }).click();
  await button(page, '移除成本核算').click();
  await button(page, '添加我擅长的技能和资源').click();
  await button(page, /输入自定义标签/).click();
  // The space is typed on purpose: '养老 硬件' has to come out as the tag '养老硬件'.
  await field(page, '输入自定义标签').fill('养老 硬件');
  await button(page, '保存').click();
  await expect(button(page, '移除养老硬件')).toBeVisible();
  await button(page, '完成').click();
  await button(page, '确认发布').click();
  await expect(page.getByText('养老硬件', { exact: true })).toBeVisible();

  await button(page, /^微信/).click();
  // This id contains a space and must be refused before a valid one is entered.
  await field(page, '微信号').fill('mu ye');
  await button(page, '确认发布').click();
  await expect(page.getByText('请输入正确的微信号')).toBeVisible();
  await field(page, '微信号').fill('km_muye_2');
  // Going back with an unpublished id brings up a question. After '继续编辑' nothing is typed again,
  // so the row checked below proves that the form kept the id.
  await page.goBack();
  await button(page, '继续编辑').click();
  await page.getByRole('radio', { name: '所有人可见' }).click();
  await button(page, '确认发布').click();
  await expect(button(page, /km_muye_2 ?\/所有人可见/)).toBeVisible();

  // `browser.newPage()` has a browser context of its own, so the two members don't share a
  // session.
  const other = await browser.newPage();
  await open(other, world.member('gao-yuan').phone, 'HomeDetail', { userId: me.id });
  await expect(other.getByRole('heading', { name: '陈牧', exact: true })).toBeVisible();
  await expect(other.getByText('养老硬件', { exact: true })).toBeVisible();
  // `toBeHidden` also passes while the element doesn't exist yet. The checks before it make sure
  // that the profile has loaded.
  await expect(other.getByText('成本核算', { exact: true })).toBeHidden();
  await expect(button(other, /km_muye_2/)).toBeVisible();
  // `me` is the service's own record, so `me.avatar` is read after the upload and not as it was at
  // the start of the test.
  await expect(button(other, '查看头像').locator('img').first()).toHaveAttribute('src', me.avatar!);
  expect(me.avatar).toMatch(/\/uploads\//);
});

test('the English description of a job is shown as it was typed', async ({ page, service }) => {
  const me = service.world.member('su-he');
  await open(page, me.phone, 'CurrentProfile', { userId: me.id });
  const add = button(page, '添加经历').first();
  await add.click();
  // The form is still empty here, so this click has to bring up the rule for the company's name.
  await button(page, '添加').click();
  await expect(page.getByText('公司2~30字符不能包含特殊符号').last()).toBeVisible();
  await field(page, '公司').fill('Highland Coffee');
  await field(page, '职位').fill('Head of Growing');
  await button(page, /选择开始时间/).click();
  await button(page, '确定').click();
  // Playwright evens out blanks and line breaks when it matches text, even with `exact`. What the
  // check below proves is that the English words stay apart and aren't joined like the parts of
  // the tag above.
  await field(page, '工作描述').fill('  Led a team of 12\npeople  in two valleys');
  await button(page, '添加').click();
  await expect(page.getByText('Led a team of 12 people in two valleys', { exact: true })).toBeVisible();
  await expect(page.getByText('Highland Coffee', { exact: true })).toBeVisible();
});

test('a member passes the quick check after paying for it, and is marked as verified', async ({
  page,
  service: { world, faults },
}) => {
  const me = world.member('chen-muye');
  // The content of the topmost web page. The one before may still be closing.
  const outside = page.locator('iframe').last().contentFrame();
  await open(page, me.phone, 'VerificationList');

  await button(page, '去认证').last().click();
  await button(page, '实名认证').click();
  await field(page, '真实姓名').fill('陈牧野');
  // This number has 17 digits, one fewer than the 18 of the number that is accepted below.
  await field(page, '身份证号').fill('44030119900101001');
  await button(page, '极速认证(9.9元/次)').click();
  await expect(page.getByText('身份证号格式不对')).toBeVisible();
  await field(page, '身份证号').fill('440301199001010011');
  await button(page, '极速认证(9.9元/次)').click();
  await button(page, '知道了').click();
  await button(page, '立即支付').click();
  // `outside` is resolved again at each use. It could be declared before there was any iframe, and
  // it also finds the page of the repeated check.
  await outside.getByText('确认付款').click();

  // After leaving the check, it can be repeated without paying again.
  await outside.getByText('暂时不做').click();
  await expect(page.getByText('认证没有完成，可以再试一次')).toBeVisible();
  await button(page, '极速认证').click();
  // The browser repeats the request by itself and gets the same answer.
  faults.add({ on: /zhimas\/query/, times: 1, loseAnswer: true });
  await outside.getByText('信息一致，通过认证').click();
  await expect(page.getByText('已经认证')).toBeVisible();
  // The same button led to the identity check before; for a verified member it leads on to the
  // choice of a role.
  await button(page, '去认证').click();
  await expect(page.getByText('请选择您要认证的身份')).toBeVisible();

  await open(page, world.member('gao-yuan').phone, 'HomeDetail', { userId: me.id });
  await button(page, '查看认证').click();
  await expect(page.getByText('已通过实名认证')).toBeVisible();
});

test('a badge photo is refused with a reason, and a better one is accepted', async ({
  page,
  service: { world },
}) => {
  const me = world.member('gao-yuan');
  // Both badges have the same bytes and differ only in their file name. The name with 'reject'
  // gets the refusal, so the name has to reach the service unchanged.
  const badge = (name: string) => ({
    name,
    mimeType: 'image/png',
    buffer: readFileSync(photo('desk')),
  });
  const job = button(page, /独立开发者/);
  // Opening the list anew loads the state of the review from the service, which the page may have
  // shown differently before.
  const openWork = async () => {
    await open(page, me.phone, 'RoleList', { type: 'work', navigationTitle: '职场人认证' });
    await job.click();
  };

  await openWork();
  await button(page, '提交认证').click();
  await expect(page.getByText('图片不能为空')).toBeVisible();
  await addPicture(page, '证明材料', badge('工牌-reject.png'));
  await button(page, '提交认证').click();
  await expect(page.getByRole('heading', { name: '已提交，即将进入审核' })).toBeVisible();
  await button(page, '返回').click();
  await expect(job).toContainText('审核中');

  // The job is '审核中' until this call brings the review to its result, so no real waiting is
  // needed.
  catchUp(world, Infinity);
  await openWork();
  await expect(page.getByText('照片上的公司名称和填写的经历不一致')).toBeVisible();
  await addPicture(page, '证明材料', badge('工牌.png'));
  await button(page, '提交认证').click();
  await expect(page.getByRole('heading', { name: '已提交，即将进入审核' })).toBeVisible();
  // The second photo starts a new review, which needs its own call before the list is opened
  // again.
  catchUp(world, Infinity);
  await open(page, me.phone, 'RoleList', { type: 'work', navigationTitle: '职场人认证' });
  await expect(job).toContainText('已认证');
});
