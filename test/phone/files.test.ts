/*
 * Downloads a picture under awkward names and follows each through to the album.
 */
import { start, startService } from './journey';

test('files keep their names, whatever signs these contain', async () => {
  const { http } = await startService();
  await start();
  const files = require('../../src/platform/files') as typeof import('../../src/platform/files');
  // `%`, `#` and `?` have a meaning in addresses, so an unescaped path would lose or alter part of
  // the name.
  const names = ['图 1~2+3.png', '100%.png', "it's (2) & #3?.png"];
  for (const name of names) {
    const { uri } = await files.downloadFile(`${http.listeningOrigin}/pictures/photos/desk.png`, name);
    expect(await files.fileInfo(uri)).toMatchObject({ name });
    await files.saveToAlbum(uri);
  }
  expect(phone.device.saved).toEqual(names);
});
