/*
 * Plays conversations with the assistant in its panel: a plan is sent, a drafted circle is
 * confirmed, people are invited and messages are read. The tests act through the page, but look up
 * circles and messages in the service's world to know what to click and what was really stored.
 * Members enter through one helper, which also switches the page from one member to another.
 */
import type { Page, Route } from '@playwright/test';
import { circles } from '../service/assistant/circles';
import { desk, pace } from '../service/assistant/desks';
import type { World } from '../service/world';
import { button, expect, open, test } from './journey';

const FIELD = '聊聊你正在做的事…';
const LINE = '帮我找一位懂门店运营的伙伴';

/** Opens the assistant's panel with its handle. */
async function enter(page: Page, world: World, slug: string) {
  // Requests are compared with this member through the token in their header. The wait begins
  // before open, so the first request of the restarted app can't be missed.
  const me = world.member(slug);
  // The app restarts for another member. If that takes long, the previous one's handle shows until then.
  const own = page.waitForRequest(
    (request) => world.tokens.get(request.headers().authorization?.replace('Bearer ', '') ?? '') === me,
  );
  await open(page, me.phone, 'Home');
  await own;
  await page.getByRole('button', { name: /^向右拖动或点击打开AI/ }).click();
  await expect(page.getByRole('heading', { name: '小AI' })).toBeVisible();
}

async function say(page: Page, field: string, text: string) {
  await page.getByRole('textbox', { name: field }).fill(text);
  await button(page, '发送').click();
}

/**
 * Changes the pace of this test's world in place, so the tests call it before they open the panel.
 */
const hurry = (world: World) => Object.assign(pace(world), { step: 50, people: 200 });

test('a member sends a plan, accepts the drafted circle, and somebody whom they invite joins and writes', async ({
  page,
  service: { world },
}) => {
  hurry(world);
  await enter(page, world, 'gu-haifeng');
  // The wait starts before the click and is awaited after it. Awaiting it here would block the
  // test, because only the click opens the chooser.
  const chooser = page.waitForEvent('filechooser');
  await button(page, '选择文件').click();
  await (await chooser).setFiles({
    name: '排产助手商业计划书.pdf',
    mimeType: 'application/pdf',
    buffer: Buffer.from('%PDF-1.4\n%%EOF\n'),
  });
  await expect(page.getByText('排产助手商业计划书.pdf')).toBeVisible();
  await say(page, FIELD, '这是我们的介绍');
  await expect(page.getByText(/《?排产助手商业计划书/)).toHaveCount(2);

  await say(page, FIELD, LINE);
  const draft = page.getByText('待核对', { exact: true });
  await expect(draft.first()).toBeVisible();
  await draft.first().click();
  await button(page, '核对初稿并启用匹配').click();
  // The title is whatever the assistant has drafted. It is read from the form, because it is the
  // key for finding the same circle in the service's world.
  const title = await page.getByRole('textbox', { name: '标题' }).inputValue();
  await button(page, '确认描述并启用匹配').click();
  await expect(page.getByRole('heading', { name: title })).toBeVisible();
  const circle = circles(world).all.find((one) => one.title === title)!;
  // The buttons share one name, so one is picked by its index in circle.matches; the page must
  // list the people in that order. The condition takes the first person whose id plus the owner's
  // isn't divisible by 4: of the sums 12 and 13, with the remainders 0 and 1, it takes the second.
  const invite = button(page, '邀请对方加入讨论');
  // The best match is visible, and nobody has joined without an invitation.
  await expect(invite.first()).toBeInViewport();
  await expect(page.getByText('已加入 · 1 人')).toBeVisible();
  // Invites somebody who accepts: the service lets people with certain ids decline.
  await invite.nth(circle.matches.findIndex(({ person }) => (person.id + circle.owner.id) % 4)).click();
  await button(page, '确定').click();
  await expect(page.getByText('已加入 · 2 人')).toBeVisible();

  // Messages count as unread until the member opens the circle.
  await button(page, '‹ 对话').click();
  // Both messages must be there before the test writes another one, so that its line is the
  // newest.
  await expect.poll(() => circle.messages.length).toBe(2);
  const unread = page.getByTestId(`circle-unread-${circle.id}`);
  // The second member exists only because the invitation was accepted above. Writing straight into
  // the world replaces a second browser for that person.
  circles(world).write(circle, circle.members[1]!, '周五见。');
  await expect(unread).toBeVisible();
  await unread.click();
  // Leaving the circle before the service has confirmed the reading could bring the unread mark
  // back, so the test waits for this answer before it goes on.
  const read = page.waitForResponse(/circles\/\d+\/read/);
  await expect(page.getByText('周五见。')).toBeVisible();
  await read;
  await button(page, '‹ 对话').click();
  await expect(unread).toBeHidden();
});

test('a message whose answer was lost is stored only once when it is sent again', async ({
  page,
  service: { world },
}) => {
  hurry(world);
  await enter(page, world, 'gu-haifeng');
  // The page drops the answer, because the browser itself would repeat a request after a broken connection.
  const lose = async (route: Route) => {
    // First the service receives and handles the message, then the page sees a failed request.
    // Without the fetch the message would never have been stored, and sending it again would be
    // harmless.
    await route.fetch();
    await route.abort();
  };
  // The handler serves one request only, so the second click on 发送 gets a real answer.
  await page.route(/conversation\/messages/, lose, { times: 1 });
  await say(page, FIELD, LINE);
  // The text stays in the field, so that it can be sent again.
  await expect(page.getByRole('textbox', { name: FIELD })).toHaveValue(LINE);
  await button(page, '发送').click();
  await expect(page.getByRole('textbox', { name: FIELD })).toHaveValue('');
  await expect(page.getByText(LINE, { exact: true })).toHaveCount(1);
  // The page could hide a duplicate, so the stored messages are counted as well.
  expect(desk(world, world.member('gu-haifeng')).messages.filter(({ body }) => body === LINE)).toHaveLength(
    1,
  );
});

test('questions and member pages lie above the panel, and Back leads down again', async ({
  page,
  service: { world },
}) => {
  await enter(page, world, 'he-jingchuan');
  await page.getByTestId('circles-total-unread').waitFor();
  await button(page, /野菌宴的账/).click();
  await button(page, /^群公告/).click();
  await button(page, '退出这个合伙圈').click();
  await button(page, '取消').click();
  await button(page, '段青的头像').first().click();
  const profile = page.getByRole('dialog', { name: '成员主页' });
  await profile.getByRole('button', { name: '更多' }).first().click();
  // The two steps back undo the last two openings: what 更多 has shown, and then the profile.
  await page.goBack();
  await page.goBack();
  await expect(profile).toBeHidden();
  await page.goBack();
  await expect(page.getByRole('heading', { name: '小AI' })).toBeVisible();
  // The open panel hides the page below it from keyboard and screen reader.
  const tab = page.getByRole('tab', { name: '合伙人' });
  await expect(tab).toHaveCount(0);
  await page.goBack();
  await expect(tab).toBeVisible();
});

test('the next member sees nothing of the previous one', async ({ page, service: { world } }) => {
  hurry(world);
  await enter(page, world, 'gu-haifeng');
  await say(page, FIELD, '只有我知道的一句');
  // The emptied field shows that the message was accepted. Otherwise the next member's page could
  // lack the text simply because it was never sent.
  await expect(page.getByRole('textbox', { name: FIELD })).toHaveValue('');
  await expect(page.getByText('只有我知道的一句')).toBeVisible();
  await enter(page, world, 'he-jingchuan');
  // An expectation that something is hidden also passes on a page that is still loading, so the
  // greeting is awaited first.
  await expect(page.getByText(/^你好，何景川/)).toBeVisible();
  await expect(page.getByText('只有我知道的一句')).toBeHidden();
});
