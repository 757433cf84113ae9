import { end, see, start, startAs, startService, tapNotification, until } from './journey';

test('a tapped notification opens its page, also when it starts the app', async () => {
  const { http, world } = await startService();
  const someone = (slug: string) => {
    const { id, name } = world.member(slug);
    return { name, extras: { check_user: true, user_id: id } };
  };
  const [first, second] = [someone('he-jingchuan'), someone('gu-haifeng')];
  await startAs('13800000001');
  tapNotification(first.extras);
  await see('合伙人主页');
  await see(first.name);

  end();
  tapNotification(second.extras);
  await start();
  await see('合伙人主页');
  await see(second.name);
  // The link must not skip the rest of the start.
  await until(() => http.websocketServer.clients.size, 'chat connection');
});
