/*
 * Checks that a chat loses nothing when the connection drops or the app restarts. The test watches
 * the service's chats to learn what has arrived, and the screen to learn what the person sees.
 */
import type { Service } from '../../service/server';
import { chooses, open, press, see, startAs, startAtOnce, startService, type, until } from './journey';

async function write(text: string) {
  await type('输入消息', text);
  await press('发送');
  await see(text);
}

/** Disconnects everybody from the chat until the returned function is called. */
function cut({ http, faults }: Service) {
  // The fault is added before the clients are cut off. The other way round, a client could
  // reconnect in between.
  const restore = faults.add({ on: /cable/, drop: true });
  for (const client of http.websocketServer.clients) client.terminate();
  return restore;
}

test('a chat with a picture continues after a lost connection and is kept after a restart', async () => {
  const service = await startService();
  const contact = service.world.member('ye-qinghe');
  const { chats: chatsOf } = outside.service('chat/chats') as typeof import('../../service/chat/chats');
  const chats = chatsOf(service.world);
  chats.pace.reply = 1;
  // The spy only records the calls, and the service still handles them.
  const arrived = jest.spyOn(chats, 'take');
  await startAs('13800000003');
  const talk = () => {
    const id = chats.chatId(contact);
    const receiverInfo = { receiverId: id, receiverNickName: contact.name, receiverAvatar: '' };
    open('Chat', { contactId: id, receiverInfo });
  };
  talk();
  await write('话一');
  chooses('pictures/photos/prototype.png');
  await press('更多');
  await press('相册');
  await see('查看图片');
  await see(contact.replies[0]!);

  // This message is written while nobody is connected, so it can reach the service only after the
  // restore.
  const restore = cut(service);
  await write('话二');
  restore();
  await write('话三');
  // Collects the texts anew at each check. As a set it ignores order and repeated deliveries.
  const texts = () => new Set(arrived.mock.calls.map(([, { text }]) => text));
  await until(() => texts().has('话二') && texts().has('话三'), 'answer of the service');

  await startAtOnce();
  await see('搜合伙人');
  talk();
  for (const text of ['话一', '话二', '话三', contact.replies[0]!]) await see(text);
  await press('查看图片');
  await press('存相册');
  await see('已保存到相册');
});
