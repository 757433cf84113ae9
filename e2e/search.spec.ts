/*
 * Browser tests of finding people and projects and of what a member does next: writing to
 * somebody, joining a group, noting down a talk or choosing a member for a form. Expected counts
 * are worked out from `world`, so they follow the sample data. The first test also listens to the
 * page's requests, because the right results alone wouldn't show a needless search. Steps that
 * need an unknown number of tries, such as scrolling or going through templates, are repeated as a
 * block with `toPass`.
 */
import type { Page } from '@playwright/test';
import { needsOf } from '../service/recruit/needs';
import { button, expect, open, test } from './journey';

const pageOf = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
const field = (page: Page) => page.getByRole('searchbox');

/** Collects the page's search requests in their order. */
function searches(page: Page) {
  // The array is returned empty and filled by the listener later, so call this before opening the
  // page and read the array at the end.
  const sent: string[] = [];
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url());
    if (!pathname.endsWith('/search')) return;
    // `paginate` is JSON inside a query parameter. Without it the empty object leaves `number`
    // undefined instead of making the parser fail.
    const { page: number } = JSON.parse(searchParams.get('paginate') ?? '{}');
    // An entry reads like '投资人 {"city":"上海"} 2': the words, the filter as it was sent, and the
    // number of the page.
    sent.push(`${searchParams.get('query')} ${searchParams.get('filter')} ${number}`);
  });
  return sent;
}

async function scrollTo(page: Page, text: string | RegExp) {
  // The wheel acts on whatever is under the pointer, so the pointer has to be over the list first.
  await page.mouse.move(200, 500);
  // The list grows while it is scrolled, so each round turns the wheel once more and looks again.
  // The wait of 200 ms is short because a miss is normal here.
  await expect(async () => {
    await page.mouse.wheel(0, 500);
    await expect(page.getByText(text).first()).toBeInViewport({ timeout: 200 });
  }).toPass();
}

test('a member searches for "投资人", filters by 上海 and loads more', async ({
  page,
  service: { world },
}) => {
  const investors = world.members.filter((member) => member.investor);
  // Changed in the service before the page is opened. With one investor left in another city, the
  // filter must drop exactly one result.
  for (const investor of investors) investor.city = '上海';
  investors[0]!.city = '北京';
  const sent = searches(page);
  await open(page, world.member('chen-muye').phone, 'SearchUser');
  await field(page).fill('投资人');
  await expect(page.getByText(`共找到${investors.length}个相关的合伙人`)).toBeVisible();

  await button(page, '不限地域').click();
  await button(page, '上海').click();
  // After the first click two buttons have this name, and `nth` counts from zero, so this is the
  // second of them.
  await button(page, '上海').nth(1).click();
  await expect(page.getByText(`共找到${investors.length - 1}个相关的合伙人`)).toBeVisible();
  await scrollTo(page, investors.at(-1)!.name);
  // Exactly three requests: the filter starts again at page 1, scrolling adds page 2, and none is
  // sent twice.
  expect(sent).toEqual(['投资人 {} 1', '投资人 {"city":"上海"} 1', '投资人 {"city":"上海"} 2']);
});

test('investors are found by what they invest in; an earlier search is repeated from the history', async ({
  page,
  service: { world },
}) => {
  await open(page, world.member('chen-muye').phone, 'SearchUser');
  await field(page).fill('供应链');
  // This search is the one looked for in the history at the end of the test.
  await field(page).press('Enter');
  await expect(page.getByText(/共找到\d+个/)).toBeVisible();

  await field(page).fill('');
  await button(page, '投资人').click();
  await button(page, '不限领域').click();
  await button(page, '教育').click();
  // `found` is the first match and `others` holds the rest, so the total is `others.length + 1`.
  const [found, ...others] = world.members.filter(({ investor }) => investor?.areas.includes('教育'));
  await expect(page.getByText(`共找到${others.length + 1}个相关的合伙人`)).toBeVisible();
  await page.getByText(found!.name, { exact: true }).click();
  await expect(pageOf(page, found!.name)).toBeVisible();

  await button(page, '返回').click();
  // Typing a letter and removing it again brings the search back to the view with the history.
  await field(page).fill('x');
  await field(page).fill('');
  await button(page, '供应链').first().click();
  await expect(field(page)).toHaveValue('供应链');
  await button(page, '返回').click();
  await expect(page.getByRole('tab', { name: '合伙人' })).toBeVisible();
});

test('a speed contact reaches its receiver, and the chat with him', async ({
  page,
  browser,
  service: { world },
}) => {
  const [me, other] = [world.member('lin-zhixia'), world.member('tang-yizhou')];
  await open(page, me.phone, 'HomeDetail', { userId: other.id });
  await button(page, '极速联系').click();
  const text = page.getByRole('textbox', { name: '联系内容' });
  // Kept because the round of templates is expected to start with this one again.
  const template = await text.inputValue();
  await button(page, '更换模板').click();
  await expect(text).not.toHaveValue(template);
  // A single blank counts as empty and must be refused.
  await text.fill(' ');
  await button(page, '确认发送').click();
  await expect(page.getByText('发送内容不能为空')).toBeVisible();
  await text.fill('你好，我想请教选址');
  // The member's own text ends the round, so one more click leads back to the first template.
  await button(page, '更换模板').click();
  // The member's own text comes after the last template, also the next time.
  const findOwnText = async () => {
    await expect(text).toHaveValue(template);
    // The number of templates isn't fixed here: a round that doesn't show the text fails, and the
    // next one clicks once more.
    await expect(async () => {
      await button(page, '更换模板').click();
      expect(await text.inputValue()).toBe('你好，我想请教选址');
    }).toPass();
  };
  await findOwnText();
  await button(page, '确认发送').click();
  await expect(pageOf(page, other.name)).toBeVisible();

  await button(page, '极速联系').click();
  await findOwnText();
  await button(page, /与TA的极速联系记录/).click();
  // One visible message proves that the text was sent once; copies on hidden pages don't count.
  await expect(page.getByText('你好，我想请教选址').filter({ visible: true })).toHaveCount(1);

  const receiver = await browser.newPage();
  await open(receiver, other.phone, 'Connection');
  await button(receiver, '1 条未读 极速联系').click();
  await expect(button(receiver, new RegExp(`^未读 ${me.name}.*你好，我想请教选址`))).toBeVisible();
  await button(receiver, '返回').click();
  // The name held '1 条未读' before. The exact text shows that reading the message has removed the
  // count.
  await expect(button(receiver, '极速联系')).toHaveText('极速联系');
  await button(receiver, new RegExp(`${me.name}.*极速联系`)).click();
  await expect(receiver.getByText('你好，我想请教选址').filter({ visible: true })).toBeVisible();
});

test('a verified member joins a user group; no group shows the registration of another', async ({
  page,
  service: { world, faults },
}) => {
  await open(page, world.member('lin-zhixia').phone, 'SourceType');
  await button(page, /^教育创业者/).click();
  await button(page, '加入这个群').click();
  // `all()` doesn't wait. While the form is still loading it would return an empty list, and no
  // answer would be filled in.
  await page.getByRole('textbox').first().waitFor();
  for (const answer of await page.getByRole('textbox').all()) await answer.fill('做排产，懂工厂');
  await button(page, '提交').click();
  await expect(button(page, '已经报名成功')).toBeDisabled();
  await expect(page.getByText('做排产，懂工厂').filter({ visible: true }).first()).toBeVisible();
  await button(page, '返回').click();

  // Stays in force until `end` is called, so the page can't recover by itself before the checks
  // are done.
  const end = faults.add({ on: /^GET \/events\/\d+\/users/, status: 500 });
  await button(page, /^餐饮小店主/).click();
  await expect(button(page, '点我重试')).toBeVisible();
  // The registration for the first group must not show up while the state of this one is unknown.
  // The retry button is awaited first, so the page has settled.
  await expect(button(page, '已经报名成功')).toBeHidden();
  end();
  await button(page, '点我重试').click();
  await expect(button(page, '加入这个群')).toBeEnabled();
});

test('the owner of a need notes down a talk with somebody who was interested', async ({
  page,
  service: { world },
}) => {
  const me = world.member('lin-zhixia');
  // Compares the objects themselves, which works because the needs refer to the same member
  // objects as `world`.
  const need = needsOf(world).find(({ owner }) => owner === me)!;
  await open(page, me.phone, 'HomeRegisterList', { jdId: need.id, isMain: true });
  await button(page, '+交流印象').first().click();
  // The button clicked was the first in the list, so the form must already name the first
  // interested member.
  await expect(button(page, /选择用户/)).toContainText(need.interested[0]!.member.name);
  await page.getByRole('textbox').fill('说话算数');
  await button(page, '提交').click();
  await expect(page.getByText('提交成功')).toBeVisible();
  await expect(button(page, '+交流印象').first()).toBeVisible();
});

test('a member for a form’s field is chosen in the search', async ({ page, service: { world } }) => {
  // The form is handed to the page as a parameter; its only question asks for a member instead of
  // a text.
  const form = [{ title: '你想推荐谁', user: true }];
  await open(page, world.member('lin-zhixia').phone, 'EventRegister', { type: 'moment', form });
  await button(page, /选择用户/).click();
  // The search must be ready for typing without a click into the field.
  await expect(field(page)).toBeFocused();
  await field(page).fill('叶清和');
  await field(page).press('Enter');
  await button(page, /^叶清和/).click();
  await expect(button(page, /选择用户/)).toContainText('叶清和');
});

test('the project search shows the hot searches, even if the project tab was never opened', async ({
  page,
}) => {
  // Goes straight to the search, so nothing that the project tab loads can be there yet.
  await open(page, '13800000003', 'SearchIdea');
  await button(page, '无人机').click();
  await expect(page.getByText('山里送药的无人机')).toBeVisible();
});
