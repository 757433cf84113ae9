/*
 * Checks what a tapped notification does in three situations: while the app runs, before it
 * starts, and while a message is being written. The extras decide the target: a user id leads to
 * that person's page, and check_messages to the messages.
 */
import {
  back,
  end,
  open,
  see,
  shown,
  start,
  startAs,
  startService,
  tapNotification,
  type,
  until,
} from './journey';

test('a tapped notification opens its page, also when it starts the app', async () => {
  const { http, world } = await startService();
  const someone = (slug: string) => {
    const { id, name } = world.member(slug);
    return { name, extras: { check_user: true, user_id: id } };
  };
  // Two different people, so that the second page can't be mistaken for the first one.
  const [first, second] = [someone('he-jingchuan'), someone('gu-haifeng')];
  await startAs('13800000001');
  tapNotification(first.extras);
  await see('合伙人主页');
  await see(first.name);

  end();
  // The tap comes before the start here, so the app has to pick it up while it launches.
  tapNotification(second.extras);
  await start();
  await see('合伙人主页');
  await see(second.name);
  // The link must not skip the rest of the start.
  await until(() => http.websocketServer.clients.size, 'chat connection');
});

test('a half-written message is still there after a notification about another one', async () => {
  const { world } = await startService();
  await startAs('13800000001');
  open('Contact', { userId: world.member('ye-qinghe').id });
  await type('联系内容', '想和你聊聊杭州的小仓，下周方便吗？');
  // Only closes the keyboard.
  await back();
  tapNotification({ check_messages: 'true' });
  await see('何景川');
  await back();
  await see('确认发送');
  // Reads the input itself, because the draft must survive in the field and not just somewhere on
  // the page.
  expect((await shown('AndroidTextInput')).props.text).toBe('想和你聊聊杭州的小仓，下周方便吗？');
});
