/*
 * Takes a newcomer through the whole start in one long test: a look around as a guest, the account
 * and profile, a first contact and chat, the proof of identity and a first project. Every stage
 * builds on the one before, so the steps can't be reordered. Small helpers find tabs, fields and
 * rows by their accessible names. The review is completed directly in the service's `world`, so
 * the test doesn't wait for it.
 */
import type { Page } from '@playwright/test';
import { catchUp } from '../service/reviews';
import { addPicture, choose, createAccount, photo } from './forms';
import { button, expect, start, test } from './journey';

const tab = (page: Page, name: string) => page.getByRole('tab', { name });
/**
 * Exact names keep 姓名 from also finding 真实姓名.
 */
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
/**
 * The name becomes part of a pattern, so a caller can pass `.*` to skip text in between.
 * Characters with a meaning in patterns would need escaping.
 */
const row = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });

/** Sets the two wheels of a field. */
async function chooseTwo(page: Page, name: string, values: string[]) {
  const title = `请选择所在${name}`;
  await button(page, `${name} ${title}`).click();
  const picker = page.getByRole('dialog', { name: title });
  for (const [index, value] of values.entries()) {
    // The wheels are numbered from 1 while `index` starts at 0. They are set in order, so 浙江 is
    // chosen before 杭州 is looked for on the second wheel.
    const wheel = picker.getByRole('slider', { name: `${title} ${index + 1}` });
    await wheel.getByText(value, { exact: true }).click();
  }
  await button(page, '确定').click();
}

async function tick(page: Page, title: string, tags: string[]) {
  // Two steps in a row consist of checkboxes. Waiting for the heading keeps the ticks from
  // starting on the previous step.
  await expect(page.getByRole('heading', { name: title })).toBeVisible();
  for (const name of tags) await page.getByRole('checkbox', { name, exact: true }).click();
}

async function signUp(page: Page) {
  await createAccount(page, '13987654321');

  await addPicture(page, '上传头像', photo('cafe'));
  await field(page, '姓名').fill('方小麦');
  await page.getByRole('radio', { name: '女士' }).click();
  await chooseTwo(page, '城市', ['浙江', '杭州']);
  await chooseTwo(page, '行业', ['餐饮', '烘焙甜品']);
  await field(page, '介绍').fill('开了六年面包房，想把吐司卖到网上');
  await button(page, '下一步').click();
  await tick(page, '你需要的技能和资源', ['线上销售', '电商运营']);
  await button(page, '下一步').click();
  await tick(page, '你提供的技能和资源', ['烘焙', '食品研发']);
  await button(page, '提交').click();
}

test('a baker looks around, meets whom she looks for, proves her name and publishes her first project', async ({
  page,
  service: { world },
}) => {
  // Guests can see the first three tabs.
  await start(page);
  await button(page, '同意').click();
  await tab(page, '项目').click();
  await expect(page.getByText('让小厂也能智能排产').filter({ visible: true })).toBeVisible();
  await tab(page, '机会').click();
  await page.getByText(/^TA/).first().click();
  // A guest may see the list, but opening an entry asks for a login, which leads into `signUp`.
  await page.getByRole('dialog', { name: '提示' }).getByRole('button', { name: '去登录' }).click();
  await signUp(page);

  await page.getByRole('dialog', { name: 'Kinmora会员服务' }).getByRole('button', { name: '取消' }).click();
  await expect(row(page, '郑可昕')).toBeInViewport();
  await row(page, '郑可昕').click();
  await button(page, '极速联系').click();
  await button(page, '确认发送').click();
  await button(page, '返回').click();
  await tab(page, '交流').click();
  await row(page, '.*郑可昕.*产品寄来我先用一个月').click();
  await page.getByRole('textbox').fill('好，明天寄');
  await button(page, '发送').click();
  await expect(page.getByText(/^不收坑位费/)).toBeVisible();
  await button(page, '返回').click();

  await tab(page, '我的').click();
  await row(page, '我的项目').click();
  await button(page, '立刻认证').click();
  await button(page, '去认证').first().click();
  await field(page, '真实姓名').fill('方小麦');
  await field(page, '身份证号').fill('330106199003070021');
  await button(page, '人工审核').click();
  await addPicture(page, '证明材料', photo('desk'));
  await button(page, '提交认证').click();
  await expect(page.getByRole('heading', { name: '已提交，即将进入审核' })).toBeVisible();
  // An infinite limit lets every waiting review finish now, however late it is due.
  catchUp(world, Number.POSITIVE_INFINITY);
  await button(page, '返回').click();
  // One of the proofs is done and its button gone, so a single 去认证 remains.
  await expect(button(page, '去认证')).toHaveCount(1);
  await expect(page.getByText('审核中')).toBeHidden();
  await button(page, '返回').click();

  await button(page, '+ 发布项目').click();
  await button(page, '发布项目').click();
  await addPicture(page, '选择项目logo', photo('cafe'));
  await field(page, '项目名称').fill('麦子吐司');
  for (const name of ['已投资金', '所在城市', '团队人数', '合伙人数']) await choose(page, name);
  await field(page, '项目简介').fill(
    '六年的社区面包房，每天卖空三炉吐司。想把冷冻吐司卖到全国，缺一位会线上销售的合伙人。配方、工厂和冷链我来，店铺和直播你来。',
  );
  await addPicture(page, '添加图片', photo('cafe'));
  await button(page, '确认发布').click();
  await expect(row(page, '麦子吐司')).toBeVisible();
  await button(page, '返回').click();
  await expect(row(page, '我的项目')).toContainText('1 个');
});
