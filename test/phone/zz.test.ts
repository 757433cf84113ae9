/*
 * Starts the app, waits three seconds and writes its view tree to a file, followed by the faults.
 */
import { start, startService } from './journey';
import type { View } from './native/views';
test('look', async () => {
  await startService();
  await start();
  await new Promise((done) => setTimeout(done, 3000));
  // Indents by one space per level and cuts the props after 150 characters.
  const dump = (v: View, d = 0): string => `${' '.repeat(d)}${v.type} ${JSON.stringify(v.props).slice(0, 150)} ${JSON.stringify(phone.views.layout.onScreen(v))}\n${v.children.map((c) => dump(c, d + 1)).join('')}`;
  require('fs').writeFileSync('/tmp/road/tree', phone.views.layout.views.map((v) => dump(v)).join('') + phone.device.faults.join('\n'));
});
