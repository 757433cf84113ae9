import { press, see, start, startService } from './journey';

test('a new person signs up', async () => {
  await startService();
  await start();
  await press('跳过');
  await press('同意');
  await see('合伙人');
});
