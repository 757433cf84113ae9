// Renders the SVG files of art/ to the PNG files that the app and the local service use. Run by hand after a
// change: node scripts/pictures.js
const { cpSync, mkdirSync, readdirSync } = require('node:fs');
const { basename, extname, join } = require('node:path');
const sharp = require('sharp');

const root = join(__dirname, '..');
const forApp = join(root, 'src/image');
const forService = join(root, 'service/pictures');

const drawings = (folder) =>
  readdirSync(join(root, 'art', folder))
    .filter((name) => extname(name) === '.svg')
    .map((name) => ({ source: join(root, 'art', folder, name), name: basename(name, '.svg') }));

const render = (source, scale) => sharp(source, { density: 72 * scale });

async function main() {
  mkdirSync(forApp, { recursive: true });
  for (const { source, name } of drawings('images')) {
    for (const scale of [1, 2, 3]) {
      const file = join(forApp, scale === 1 ? name : `${name}@${scale}x`);
      // A picture to share must not be transparent.
      if (name === 'enterprise_wechat_support') {
        await render(source, scale).flatten({ background: '#fff' }).jpeg().toFile(`${file}.jpg`);
      } else {
        await render(source, scale).png({ compressionLevel: 9, palette: true }).toFile(`${file}.png`);
      }
    }
  }
  cpSync(join(root, 'art/images/cloud-network.gif'), join(forApp, 'cloud-moving.gif'));

  for (const folder of [
    'faces',
    'covers',
    'banners',
    'photos',
    'events',
    'ads',
    'shortcuts',
    'listings',
    'missions',
    'compose',
    'answers',
  ]) {
    mkdirSync(join(forService, folder), { recursive: true });
    for (const { source, name } of drawings(folder)) {
      await render(source, 3)
        .png({ compressionLevel: 9, palette: true })
        .toFile(join(forService, folder, `${name}.png`));
    }
  }
  // A club's banner is wider than these pictures, so their edges are extended at both sides.
  mkdirSync(join(forService, 'clubs'), { recursive: true });
  for (const { source, name } of drawings('events')) {
    await render(source, 3)
      .extend({ left: 297, right: 297, extendWith: 'copy' })
      .png({ compressionLevel: 9, palette: true })
      .toFile(join(forService, 'clubs', `${name}.png`));
  }
  // Large versions of the faces, for viewing over the whole screen.
  mkdirSync(join(forService, 'portraits'), { recursive: true });
  for (const { source, name } of drawings('faces')) {
    await render(source, 9)
      .png({ compressionLevel: 9, palette: true, colours: 64 })
      .toFile(join(forService, 'portraits', `${name}.png`));
  }
  // The service also offers this picture, so that members can save it.
  cpSync(join(forApp, 'wechat_qrcode@3x.png'), join(forService, 'wechat_qrcode.png'));
}

main();
