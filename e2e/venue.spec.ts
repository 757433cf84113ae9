/*
 * Plays a member's talk with the host of the venue, from the greeting through replies and coasters
 * to the pages and actions these lead to. `say` sends a text, `sheet` is where the host's replies
 * are read, and `agent(world).pace` sets how the service spaces its work. That pace is shared
 * state: tests set it before they open the page, and one changes it midway to hold the greeting
 * back. Other tests break the connection during a reply or move the clocks from day to night.
 */
import type { Page } from '@playwright/test';
import { agent } from '../service/agent/agent';
import { conversation } from '../service/agent/conversations';
import { button, expect, open, test } from './journey';

const field = (page: Page) => page.getByRole('textbox', { name: '日咖夜酒消息输入框' });
const sheet = (page: Page) => page.getByTestId('agent-reply-sheet');

async function say(page: Page, text: string) {
  await field(page).fill(text);
  await button(page, '发送消息').click();
}

test('a member asks the host for people, starts a cup for it, votes on the answer and writes to somebody', async ({
  page,
  service: { world },
}) => {
  // Changes the existing pace object in place, before the page opens and the greeting is prepared.
  Object.assign(agent(world).pace, { step: 60, piece: 5 });
  const me = world.member('chen-muye');
  await open(page, me.phone, 'Home');
  await button(page, '进入智能终端').click();
  // This test doesn't set the hour, so either host may greet.
  await expect(sheet(page).getByText(/^(BARISTA|BARTENDER) · 对你说$/)).toBeVisible();

  await say(page, '懂制造业销售的人，最好在苏州');
  await button(page, '开杯继续查找').click();
  await expect(page.getByText('也会继续刚才记下的查找，不需要重新描述。')).toBeVisible();
  await button(page, '确认开杯').click();
  await expect(page.getByText(/^畅聊中，还剩 30 分钟$/).first()).toBeVisible();
  await expect(button(page, '找人技能：畅聊可用')).toBeVisible();

  // A locator is looked up afresh at each use, so this one also serves after the sheet has moved
  // and after the return from the contact page.
  const coaster = button(page, /^人物杯垫：/).first();
  await expect(coaster).toBeVisible();
  const passage = button(page, /^表达对这段话的态度：/).first();
  await button(page, '收起吧台').click();
  await expect(passage).toBeInViewport();
  // A quick swipe, whose first move already leaves the sheet.
  const top = async () => (await sheet(page).boundingBox())?.y ?? 0;
  // Takes hold of the sheet 12 pixels below its top edge. With the edge at 500 the pointer starts
  // at 512 and jumps to 440, already outside the sheet, which must still follow it to a place
  // above 440.
  await sheet(page).hover({ position: { x: 180, y: 12 } });
  const y = await top();
  await page.mouse.down();
  await page.mouse.move(195, y - 60);
  await page.mouse.up();
  // The sheet may still be moving after the release, so its position is polled.
  await expect.poll(top).toBeLessThan(y - 60);
  await passage.click();
  await button(page, '非常认同').click();
  await expect(page.getByText(/^🤩 非常认同：「/)).toBeVisible();
  await button(page, '按我的看法重新整理').click();
  // The opinion is placed in the field as a draft and isn't sent yet. The `s` flag lets the
  // pattern run across line breaks.
  await expect(field(page)).toHaveValue(/^请按我的看法重新整理你这条回复。.*非常认同：「/s);

  await button(page, '展开吧台').click();
  // The host chooses whom to present, so the name is read from the coaster's label and looked up
  // among the members.
  const name = ((await coaster.getAttribute('aria-label')) ?? '').replace('人物杯垫：', '');
  const person = world.members.find((one) => one.name === name)!;
  // Any person will do whose industry, role or bio fits the question, so the test doesn't depend
  // on one name.
  expect(`${person.industry} ${person.role_text} ${person.bio}`).toMatch(/制造|工厂|设备|自动化|销售/);
  await coaster.click();
  await button(page, '直接发起联系').click();
  await expect(page.getByRole('heading', { name: '极速联系' })).toBeVisible();
  await button(page, '确认发送').click();
  await expect(page.getByText('成功', { exact: true })).toBeVisible();
  // After the sending, the member must be back in the talk with the coaster still there.
  await expect(coaster).toBeVisible();
});

test('a member can write before the greeting has loaded, and keeps the focus after the answer', async ({
  page,
  service: { world },
}) => {
  const { pace } = agent(world);
  // Holds the greeting back, so that the text shown while waiting can be seen. The step is
  // shortened again before the member writes, or the answer would be as slow.
  pace.step = 60_000;
  await open(page, world.member('su-he').phone, 'AgentTerminal');
  await expect(sheet(page).getByText('正在结合我们之前聊过的，为你准备这次招呼。')).toBeVisible();
  pace.step = 60;
  await field(page).fill('今天有点累');
  await field(page).press('Enter');
  await expect(sheet(page).getByText(/ · 对你说$/)).toBeVisible();
  await expect(field(page)).toBeFocused();
  await expect(field(page)).toBeEditable();
  // Types into whatever has the focus, without touching the field. If the answer had taken the
  // focus away, this text would be lost.
  await page.keyboard.type('好多了');
  await page.keyboard.press('Enter');
  await expect(page.getByText('好多了', { exact: true })).toBeVisible();
});

test.describe('from a card to the person', () => {
  // Needed by `readText` below, which reads the copied text back from the browser's clipboard.
  test.use({ permissions: ['clipboard-read', 'clipboard-write'] });
  test('a member invites people from their own groups by a copied text, and asks the operators to introduce others', async ({
    page,
    service: { world },
  }) => {
    Object.assign(agent(world).pace, { step: 40, piece: 2 });
    await open(page, world.member('lin-zhixia').phone, 'AgentTerminal');
    await button(page, '开始畅聊').click();
    await button(page, '确认开杯').click();
    await expect(page.getByText(/^畅聊中，还剩 30 分钟$/).first()).toBeVisible();

    await say(page, '找个能跑工厂客户的销售，最好苏州');
    await button(page, '人物杯垫：顾海峰').click();
    await button(page, '复制联系词').click();
    await expect(button(page, '联系词已复制')).toBeDisabled();
    expect(await page.evaluate(() => navigator.clipboard.readText())).toMatch(/^顾海峰.*“华东工厂老板”/);
    // The first card is put back before the next question, which is typed on the page behind it.
    await button(page, '放回台面').click();

    await say(page, '找个会拍短视频的');
    await button(page, '人物杯垫：彭野').click();
    await button(page, '请运营引荐').click();
    await expect(button(page, '运营已收到请求')).toBeDisabled();
    await expect(page.getByText('运营收到了，会先问过对方再介绍你们认识').last()).toBeVisible();
  });
});

test('a reply is complete even if the connection broke in the middle of it', async ({
  page,
  service: { world, http, faults },
}) => {
  const me = world.member('su-he');
  // The pace has to leave time to cut the connection after the reply has begun and before it ends.
  // The check that `ended` is undefined confirms this.
  Object.assign(agent(world).pace, { step: 60, piece: 150 });
  await open(page, me.phone, 'AgentTerminal');
  await expect(sheet(page).getByText(/ · 对你说$/)).toBeVisible();
  await say(page, '平台怎么认证？');
  // A function, because the run changes during the test. The last value of the Map is the run
  // added last, which belongs to the question just asked.
  const run = () => [...conversation(world, me, 'cafe_host').runs.values()].at(-1);
  await expect(page.getByText('你刚才说')).toBeVisible();
  await expect(sheet(page).getByText(/ · 对你说$/)).toBeVisible();
  expect(run()?.ended).toBeUndefined();

  const restore = faults.add({ on: /cable/, drop: true });
  for (const client of http.websocketServer.clients) client.terminate();
  await expect(page.getByText('正在连接消息通道…')).toBeVisible();
  // The run finishes while the page is cut off, so the rest of the reply can't have arrived live
  // and has to be fetched after `restore`.
  await expect.poll(() => run()?.ended).toBe('completed');
  restore();
  // Whitespace is removed on both sides, because the page breaks lines differently from the stored
  // text. Without a reply the search is for '-', since an empty string would be found in any text.
  const words = run()?.reply?.text.replace(/\s/g, '') ?? '-';
  await expect.poll(async () => (await sheet(page).innerText()).replace(/\s/g, '')).toContain(words);
});

test('the venue changes to its night version while the page is open', async ({
  page,
  service: { world },
}) => {
  // Keeps the date and replaces the time: 03:12 UTC becomes 17:59:30 at +08:00 on the same date.
  // If that moment has already passed, the difference handed to `skip` is negative.
  const evening = new Date(world.now().toISOString().replace(/T.*/, 'T17:59:30+08:00'));
  world.skip((evening.getTime() - world.now().getTime()) / 3_600_000);
  // The page starts from the same moment as the service, and before it opens, so both see the last
  // half minute of the day.
  await page.clock.install({ time: evening });
  await open(page, world.member('su-he').phone, 'AgentTerminal');
  await expect(page.getByText('Barista · 理性 / 清晰')).toBeVisible();
  await expect(page.getByText('橙香冷萃')).toBeVisible();
  // The service decides who greets, so it must still be day on both clocks.
  await expect(sheet(page).getByText(/ · 对你说$/)).toBeVisible();
  // 31 seconds after 17:59:30 is 18:00:01, just past the change. Both clocks must move, as the
  // service and the page tell the time separately.
  world.skip(31 / 3600);
  await page.clock.fastForward(31_000);
  await expect(page.getByText('Bartender · 开放 / 创意')).toBeVisible();
  await expect(page.getByText('创业者 Highball')).toBeVisible();
});

test('what the host finds opens its own page, and Back leads to the talk', async ({
  page,
  service: { world },
}) => {
  Object.assign(agent(world).pace, { step: 60, piece: 5 });
  await open(page, world.member('lin-zhixia').phone, 'AgentTerminal');
  await expect(sheet(page).getByText(/ · 对你说$/)).toBeVisible();
  await button(page, '开始畅聊').click();
  await button(page, '确认开杯').click();
  await expect(page.getByText(/^畅聊中，还剩 30 分钟$/).first()).toBeVisible();
  // Each round has a question, the label of the coaster it should bring and a text found on the
  // page behind that coaster.
  for (const [words, coaster, title] of [
    ['谁能推荐上海的活动', /^创业活动杯垫：/, '活动发起人'],
    ['有没有餐饮的项目', /^创业项目杯垫：/, '项目发布者'],
    ['有没有做硬件的群', /^创业社群杯垫：/, '共找到'],
  ] as const) {
    // The field can't be edited while an answer is under way, so the next question has to wait.
    await expect(field(page)).toBeEditable();
    await say(page, words);
    await button(page, coaster).first().click();
    await page.getByRole('dialog').getByRole('link').click();
    await expect(page.getByText(title).first()).toBeVisible();
    await button(page, '返回').click();
    // The talk must still hold its coaster after Back, and the next round goes on in the same
    // talk.
    await expect(button(page, coaster).first()).toBeVisible();
  }
});
