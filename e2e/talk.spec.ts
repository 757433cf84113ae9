/*
 * Tests chats between two members by running a browser page for one or both sides against one
 * service and its shared `world`. `talk` signs a member in and opens the chat, `write` sends a
 * text, and `cut` breaks the connections until its result is called. Some tests skip the second
 * browser and hand a message straight to the service with `chats(world).take`. Pages that must see
 * something arrive live are opened before it is sent; later opens and reloads show what was kept.
 */
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { chats } from '../service/chat/chats';
import { createService, type Service } from '../service/server';
import type { Member } from '../service/world';
import { addPicture, photo } from './forms';
import { button, expect, open, test } from './journey';

const field = (page: Page) => page.getByRole('textbox', { name: '输入消息' });

/** Opens the chat with `contact`, signed in as `me`. */
const talk = (page: Page, me: Member, contact: Member) => {
  // `contactId` and `receiverId` must name the same member, so both come from this one id, which
  // is made from the contact's number.
  const id = `kinmora${contact.number}`;
  const receiverInfo = { receiverId: id, receiverNickName: contact.name, receiverAvatar: '' };
  return open(page, me.phone, 'Chat', { contactId: id, receiverInfo });
};

const write = async (page: Page, text: string) => {
  await field(page).fill(text);
  await button(page, '发送').click();
};

test('a message reaches the other member, who opens it from the list and answers', async ({
  page,
  browser,
  service: { world },
}) => {
  const [first, second] = [world.member('su-he'), world.member('chen-muye')];
  // A page made by `browser` has a context of its own, so the second member's sign-in doesn't
  // replace the first one's.
  const other = await browser.newPage();
  // The list is open before the message is sent, so the new row has to appear without a reload.
  await open(other, second.phone, 'Connection');
  await talk(page, first, second);

  await write(page, '你好，资料在 kinmora.example/plan 里');
  const row = other.getByRole('button', { name: /苏禾.*资料在/ });
  await row.click();
  await expect(other.getByRole('heading', { name: '苏禾' })).toBeVisible();
  await button(other, '你好，资料在 kinmora.example/plan 里').click();
  await expect(button(other, 'kinmora.example/plan')).toBeVisible();
  await button(other, '取消').click();
  await write(other, '收到，今晚看');
  await expect(page.getByText('收到，今晚看')).toBeVisible();

  await button(other, '返回').click();
  await expect(other.getByRole('button', { name: /苏禾.*收到，今晚看/ })).toBeVisible();
});

test('two members exchange their WeChat ids in a chat', async ({ page, browser, service: { world } }) => {
  const [me, contact] = [world.member('chen-muye'), world.member('ye-qinghe')];
  chats(world).pace.reply = 1;
  await talk(page, me, contact);
  // Sends one message for each expected reply and waits for that reply before the next, which
  // keeps the turns in step. With three prepared replies, for example, the fourth message, '第 4
  // 句', must bring the request to exchange ids.
  for (const [turn, reply] of [...contact.replies, '叶清和发起了互换微信号申请'].entries()) {
    await write(page, `第 ${turn + 1} 句`);
    await expect(page.getByText(reply)).toBeVisible();
  }
  // Before the request is accepted, the id is shown as asterisks.
  await expect(page.getByText('微信账号：******')).toBeVisible();
  await button(page, '交换微信').click();
  await expect(page.getByText('我接受了互换微信号申请')).toBeVisible();
  // The lookahead skips an id that starts with an asterisk, so '微信账号：******' doesn't count. Both
  // members' ids must be readable, hence two.
  await expect(page.getByText(/微信账号：(?!\*)/)).toHaveCount(2);
  await expect(button(page, '交换微信')).toBeHidden();

  // The contact's page opens after the exchange, so it has to show the result from the chat's
  // history, worded from the other side.
  const other = await browser.newPage();
  await talk(other, contact, me);
  await expect(other.getByText('陈牧野接受了互换微信号申请')).toBeVisible();
  await expect(other.getByText('已交换，点击复制账号')).toBeVisible();
});

test('a picture reaches the other member, who opens it', async ({ page, browser, service: { world } }) => {
  const [first, second] = [world.member('su-he'), world.member('chen-muye')];
  const other = await browser.newPage();
  // Both chats are open before the picture is sent, so it has to arrive live on the other page.
  await talk(other, second, first);
  await talk(page, first, second);

  await addPicture(page, '更多', photo('prototype'));
  await expect(button(page, '查看图片')).toBeVisible();

  await button(other, '查看图片').click();
  const preview = other.getByRole('dialog', { name: '私信图片' });
  await expect(preview.getByRole('img', { name: '第 1 张，共 1 张' })).toBeVisible();
  // The download is awaited from before the click, since it may start at once.
  const saved = other.waitForEvent('download');
  await preview.getByText('存相册').click();
  expect((await saved).suggestedFilename()).toBe('私信图片.png');
  await button(preview.page(), '关闭预览').click();
  await expect(preview).toBeHidden();

  // After a restart the local file is gone, and the picture is loaded from the service.
  await page.reload();
  await button(page, '查看图片').click();
  await expect(page.getByRole('img', { name: '第 1 张，共 1 张' })).toBeVisible();
});

/** Breaks all chat connections and refuses new ones until the returned function is called. */
function cut({ http, faults }: Service) {
  // New connections are refused before the old ones are broken, so a client that reconnects at
  // once is already turned away. Calling `restore` lifts the refusal but reconnects nobody.
  const restore = faults.add({ on: /cable/, drop: true });
  // `terminate` drops the socket without a closing handshake, as a lost connection would.
  for (const client of http.websocketServer.clients) client.terminate();
  return restore;
}

test('both members have the same messages after a broken connection and a restart', async ({
  page,
  browser,
  service,
}) => {
  const [first, second] = [service.world.member('su-he'), service.world.member('chen-muye')];
  const other = await browser.newPage();
  await talk(page, first, second);
  await talk(other, second, first);
  await write(page, '话一');
  await expect(other.getByText('话一')).toBeVisible();

  const restore = cut(service);
  // Both members write while cut off. '话四' comes from both sides on purpose: equal texts from
  // different members are two messages and must not be merged.
  for (const [side, text] of [
    [page, '话二'],
    [other, '话三'],
    [page, '话四'],
    [other, '话四'],
  ] as const) {
    await write(side, text);
    // The text must show on its writer's page although it can't be delivered yet.
    await expect(side.getByText(text)).toBeVisible();
  }
  restore();
  // Writing reconnects at once, without waiting for the next automatic attempt.
  await write(page, '话五');
  await write(other, '话六');

  /** The messages from the newest to the oldest. */
  const words = (side: Page) => side.getByRole('group').getByText(/^话/).allInnerTexts();
  // '话四' stands here twice, once for each writer. The messages written offline keep the order of
  // writing, and the two sent after the repair are the newest.
  const all = ['话六', '话五', '话四', '话四', '话三', '话二', '话一'];
  for (const side of [page, other]) {
    await expect.poll(() => words(side)).toEqual(all);
    // No progress bar may remain, so nothing is still on its way when the pages are reloaded.
    await expect(side.getByRole('progressbar')).toHaveCount(0);
  }
  for (const side of [page, other]) {
    // A reload drops what the page held in memory, so the same list must now come from what was
    // stored.
    await side.reload();
    await expect.poll(() => words(side)).toEqual(all);
  }
});

test('after a restart of the service, all messages of earlier days are still there, and new ones are unread', async ({
  page,
  service,
}) => {
  // The address is noted before the first close, because each later service must listen on the
  // same host and port for the open page to find it.
  const origin = new URL(service.http.listeningOrigin);
  let running = service;
  const contacts = ['tang-yizhou', 'wang-ruoning', 'lu-qingyan'].map((slug) => service.world.member(slug));
  for (const contact of contacts) {
    const { world } = running;
    // Set again in each round, because the world of a restarted service is a new object.
    chats(world).pace.reply = 0;
    await talk(page, world.member('su-he'), contact);
    await write(page, '你好');
    // Waiting for the reply completes the exchange before the service is closed.
    await expect(page.getByText(contact.replies[0]!)).toBeVisible();
    await running.http.close();
    // The new service gets nothing from the old world here, so the messages seen later must come
    // from what was kept outside it.
    running = await createService({ app: join(__dirname, '../dist'), openByAddress: true });
    await running.http.listen({ port: Number(origin.port), host: origin.hostname });
  }
  await open(page, '13800000005', 'Connection');
  for (const { name, replies } of contacts) {
    // The name must open the label. An unread row starts with its count, as in '1 条未读 林知夏', so
    // this pattern also requires that the old chats are not unread.
    await page.getByRole('button', { name: new RegExp(`^${name}`) }).click();
    await expect(page.getByRole('group', { name }).getByText(replies[0]!)).toBeVisible();
    await button(page, '返回').click();
  }
  const { world } = running;
  const [writer, me] = [world.member('lin-zhixia'), world.member('su-he')];
  const ext = { senderNickName: writer.name };
  // Must go to the world of the service now running. The one from the fixture was closed in the
  // first round.
  chats(world).take(writer, { messageId: 'new', to: chats(world).chatId(me), text: '周四见', ext });
  await expect(page.getByRole('button', { name: /^1 条未读 林知夏.*周四见/ })).toBeVisible();
  // Closes the last service started by the loop.
  await running.http.close();
});

test('if the sign-in expires in an open chat, the sign-in page opens and the typed text is kept', async ({
  page,
  service,
}) => {
  const [me, contact] = [service.world.member('chen-muye'), service.world.member('ye-qinghe')];
  await talk(page, me, contact);
  await write(page, '话一');
  await expect(page.getByText('话一')).toBeVisible();
  // The first message must be delivered before the cut, so that exactly two are open afterwards.
  await expect(page.getByRole('progressbar')).toHaveCount(0);

  const restore = cut(service);
  await write(page, '话二');
  await write(page, '话三');
  // The tokens go while the connections are still refused. In this order the first successful
  // attempt to reconnect already meets an expired sign-in.
  service.world.tokens.clear();
  restore();
  await expect(button(page, '创建账号')).toBeVisible();

  await talk(page, me, contact);
  // A kept message can be marked as failed or be on its way again, depending on the moment. Either
  // sign counts, and the two texts must give two in total.
  await expect(button(page, '没有发出，重新发送').or(page.getByRole('progressbar'))).toHaveCount(2);
});

// Runs the same test twice, once with the browser's scroll anchoring and once without it.
for (const anchors of [true, false]) {
  test(`the line that is being read stays in its place, ${anchors ? 'with' : 'without'} the browser's help`, async ({
    page,
    service: { world },
  }) => {
    const [me, contact] = [world.member('lin-zhixia'), world.member('gu-haifeng')];
    // The text also serves as the message id, so each call needs a different text.
    const arrive = (text: string) => {
      const message = { messageId: text, to: chats(world).chatId(me), timestamp: Date.now(), text, ext: {} };
      chats(world).take(contact, message);
    };
    if (!anchors) {
      // Must be registered before the page opens, as it runs ahead of the page's own scripts. Both
      // steps are needed: `CSS.supports` tells the app that the feature is missing, and the style
      // rule really turns it off.
      await page.addInitScript(() => {
        CSS.supports = () => false;
        const rule = new CSSStyleSheet();
        rule.replaceSync('* { overflow-anchor: none !important }');
        document.adoptedStyleSheets = [rule];
      });
    }
    await talk(page, me, contact);
    const latest = button(page, '回到底部');
    const line = page.getByRole('group').nth(12);
    // The wheel scrolls whatever lies under the pointer, so the pointer must be over the list
    // first.
    await line.hover();
    await page.mouse.wheel(0, -100);
    await expect(latest).toBeVisible();
    // `line` goes by position. The newest message comes first, so three arrivals would move this
    // line from index 12 to 15; from here on it is found by its text.
    const text = await line.innerText();
    const read = page.getByRole('group').filter({ hasText: text }).first();
    // Rounding hides differences of a fraction of a pixel.
    const place = async () => Math.round((await read.boundingBox())!.y);
    const before = await place();

    for (const word of ['来信一', '来信二', '来信三']) arrive(word);
    // The message must exist but needn't be in view, because the reader is further up.
    await expect(page.getByText('来信三')).toBeAttached();
    expect(await place()).toBe(before);
    await latest.click();
    await expect(page.getByText('来信三')).toBeInViewport();
    await expect(latest).toBeHidden();
    // Back at the end of the chat, the view must follow a new message by itself.
    arrive('来信四');
    await expect(page.getByText('来信四')).toBeInViewport();
  });
}
