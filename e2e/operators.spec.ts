/*
 * Checks the operators' tools in the chat with the host: a self-test in which a model plays the
 * customer, its copied report, and the separate administrator conversation. Messages typed on the
 * page are compared with the conversations that the service keeps for the same member. Both tests
 * open the tools by a typed command and wait for the host's greeting first, so that it can't mix
 * with what they send.
 */
import { agent } from '../service/agent/agent';
import { conversation } from '../service/agent/conversations';
import { button, expect, open, test } from './journey';

// The report is delivered through the clipboard, and the test reads it back from there, which the
// browser allows only with these permissions.
test.use({ permissions: ['clipboard-read', 'clipboard-write'] });

test('an operator lets a model talk to the host, and the report holds no secret', async ({
  page,
  service: { world },
}) => {
  Object.assign(agent(world).pace, { step: 40, piece: 2 });
  const key = 'operator-key-4711';
  const phone = '139 1234 5678';
  const me = world.member('chen-muye');
  await open(page, me.phone, 'AgentTerminal');
  const field = page.getByRole('textbox', { name: '日咖夜酒消息输入框' });
  const say = async (text: string) => {
    await field.fill(text);
    await button(page, '发送消息').click();
  };
  await expect(page.getByTestId('agent-reply-sheet').getByText(/ · 对你说$/)).toBeVisible();
  await say(`我的电话是 ${phone}`);
  // An empty field that can be edited again shows that the message was taken, so the next one
  // doesn't overwrite it.
  await expect(field).toHaveValue('');
  await expect(field).toBeEditable();

  await say('show tools');
  await button(page, '打开调试面板').click();
  await button(page, '测试自测').click();
  await expect(field).toBeHidden();
  await button(page, '开始需求方自测').click();
  await expect(page.getByText('请先填写 Driver API Key')).toBeVisible();

  await button(page, '设置需求方自测').click();
  await page.getByRole('tab', { name: '被推荐方自测' }).click();
  await expect(page.getByText('IOS-R11 · 受控 Driver LLM 接口未接入')).toBeVisible();
  await expect(page.getByText('被推荐方消息发送协议未接入')).toBeVisible();
  await expect(button(page, '开始被推荐方自测')).toBeDisabled();
  await page.getByRole('tab', { name: '需求方自测', exact: true }).click();
  await button(page, '选择人设：供应链 SaaS 创业者').click();
  await page.getByRole('textbox', { name: 'Driver API Key' }).fill(key);
  // Two rounds are enough to end by the limit, which is the reason `max_turns` shown later.
  await page.getByRole('textbox', { name: '最大轮数' }).fill('2');
  await button(page, '完成').click();

  await button(page, '开始需求方自测').click();
  await expect(page.getByText('上次停止：max_turns')).toBeVisible();
  await button(page, '导出需求方自测报告').click();
  await expect(page.getByText('需求方自测报告已复制')).toBeVisible();
  const copied = await page.evaluate(() => navigator.clipboard.readText());
  const { result, agentContext } = JSON.parse(copied);
  // The report must contain the last two questions, each with its own answer.
  const { messages } = conversation(world, me, 'cafe_host');
  // Two rounds of a question and an answer make the last four messages.
  const talk = messages.slice(-4).map(({ role, text }) => ({ role, text }));
  expect(result.log).toMatchObject(talk);
  expect(talk[0]).toMatchObject({ role: 'user', text: expect.stringContaining('供应链') });
  expect(agentContext.messages.map(({ text }: { text: string }) => text)).toContain('我的电话是 [phone]');
  // Looks through the raw text and not the parsed fields, so a secret is found wherever it sits.
  // Besides the key and the phone number it covers every session token and any web address.
  for (const secret of [key, phone, ...world.tokens.keys(), 'http']) expect(copied).not.toContain(secret);

  await button(page, '退出需求方自测').click();
  await say('收起面板');
  await expect(button(page, '打开调试面板')).toBeHidden();
});

test('the operators’ conversation is still there after a restart, and the host sends no greeting in it', async ({
  page,
  service: { world },
}) => {
  const me = world.member('su-he');
  await open(page, me.phone, 'AgentTerminal');
  const field = page.getByRole('textbox', { name: '日咖夜酒消息输入框' });
  await expect(page.getByTestId('agent-reply-sheet').getByText(/ · 对你说$/)).toBeVisible();
  await field.fill('唤出面板');
  await button(page, '发送消息').click();
  await button(page, '打开调试面板').click();
  await button(page, '运营管理员模式').click();
  await expect(page.getByText('已开启运营管理员模式').last()).toBeVisible();
  // The recorded visits stand for greetings here. A function is needed because the number is read
  // again after the restart.
  const greetings = () => conversation(world, me, 'cafe_host').visits.size;
  const before = greetings();

  await page.reload();
  await expect(field).toBeEditable();
  await button(page, '打开调试面板').click();
  await expect(page.getByText(`ga_admin_${me.id}`)).toBeVisible();
  await button(page, '完成').click();
  await field.fill('今天有多少人来过？');
  await button(page, '发送消息').click();
  // The question and its answer make two messages. Waiting for both gives a wrong greeting time to
  // appear before the count is compared.
  await expect.poll(() => conversation(world, me, 'admin').messages.length).toBe(2);
  expect(greetings()).toBe(before);
});
