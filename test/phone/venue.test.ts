/*
 * Follows a member through the venue, from the greeting and a request to the host up to contacting
 * a person it found.
 */
import { press, see, startAs, startService, type } from './journey';

test('a member enters the venue, is greeted and asks the host for people', async () => {
  const { world } = await startService();
  const { agent } = outside.service('agent/agent') as typeof import('../../service/agent/agent');
  // Sets the pace of the agent that this service's world uses, before the app starts.
  Object.assign(agent(world).pace, { step: 60, piece: 5 });
  await startAs('13800000003');
  await press('进入智能终端');
  await see('对你说');

  await type('日咖夜酒消息输入框', '懂制造业销售的人，最好在苏州');
  await press('发送消息');
  await press('开杯继续查找');
  await press('确认开杯');
  await see('畅聊中，还剩 30 分钟');
  // Matches by the beginning, whoever the host suggests.
  await press(/^人物杯垫：/);
  await press('直接发起联系');
  await press('确认发送');
  await see('成功');
});
