/*
 * Follows one plan through the assistant: attached, sent, opened in another app and saved under
 * its own name.
 */
import { chooses, press, see, startAs, startService, type } from './journey';

test('a plan is handed to the assistant, opens in the phone’s reader and is saved', async () => {
  const { world } = await startService();
  const { pace } = outside.service('assistant/desks') as typeof import('../../service/assistant/desks');
  // Changes the pace object of this world in place, before the app starts to talk to the service.
  Object.assign(pace(world), { step: 50, people: 200 });
  await startAs(world.member('gu-haifeng').phone);
  await press(/^向右拖动或点击打开AI/);
  await see('小AI');

  // The picker returns what was set last, so this precedes the press.
  chooses('plans/pai-chan-zhu-shou.pdf');
  await press('选择文件');
  await see('pai-chan-zhu-shou.pdf');
  await type('聊聊你正在做的事…', '这是我们的介绍');
  await press('发送');

  await press('打开附件 pai-chan-zhu-shou.pdf');
  await see('文件已在阅读器里打开');
  expect(phone.device.opened).toEqual([expect.stringMatching(/VIEW content:.*pai-chan-zhu-shou.*pdf$/)]);
  await press('另存');
  await see('已保存：pai-chan-zhu-shou.pdf');
  expect(phone.device.saved).toEqual(['pai-chan-zhu-shou.pdf']);
});
