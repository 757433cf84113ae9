// Builds an app if its sources have changed since the last build.
const { createHash } = require('node:crypto');
const {
  existsSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} = require('node:fs');
const { join } = require('node:path');
const { brotliCompressSync, constants } = require('node:zlib');
const { bin, root, run } = require('./setup');
const { divide, FIRST_ID } = require('./sharedCode');

const SOURCES = [
  'index.ts',
  'src',
  'public',
  'app.json',
  'babel.config.js',
  'metro.config.js',
  'scripts/build.js',
  'scripts/sharedCode.js',
  'package-lock.json',
];

function* filesIn(path) {
  if (!existsSync(path)) return;
  if (statSync(path).isFile()) yield path;
  else for (const name of readdirSync(path).sort()) yield* filesIn(join(path, name));
}

function hashOf(sources) {
  const hash = createHash('sha256');
  for (const source of sources) {
    for (const file of filesIn(join(root, source))) {
      if (!/\.test\.tsx?$/.test(file)) hash.update(file.slice(root.length)).update(readFileSync(file));
    }
  }
  return hash.digest('hex');
}

function compress(folder) {
  for (const file of filesIn(folder)) {
    if (!/\.(js|css|json|svg)$/.test(file)) continue;
    const params = { [constants.BROTLI_PARAM_QUALITY]: 9 };
    writeFileSync(`${file}.br`, brotliCompressSync(readFileSync(file), { params }));
  }
}

/**
 * Writes into the HTML page the build's revision and the addresses of the shared code and of the icons. The
 * revision can't be part of the code, because the bundler reuses unchanged modules. `src/importOnDemand.js` and
 * `fetchIcons` load the two files when they are needed.
 */
function finishPage(folder, revision) {
  const file = join(folder, 'index.html');
  let shared;
  const page = readFileSync(file, 'utf8').replace(
    /<script src="([^"]*\/)(__common-[^"]*)" defer><\/script>/,
    (_, path, name) => {
      const { first, rest, atStart } = divide(join(folder, path), name);
      shared = {
        first: path + first,
        rest: path + rest,
        atStart: atStart.map((file) => path + file),
        firstId: FIRST_ID,
      };
      return '';
    },
  );
  const values = { kinmoraBuild: revision, kinmoraSharedCode: shared, kinmoraIcons: packIcons(folder) };
  const script = `Object.assign(globalThis,${JSON.stringify(values)})`;
  writeFileSync(file, page.replace('<head>', `<head><script>${script}</script>${logoLink(folder)}`));
}

/**
 * Returns the tag that loads the launch screen's logo early. It replaces the one in the HTML page. In a desktop
 * window only the frame with the app shows it.
 */
function logoLink(folder) {
  const logo = [...filesIn(join(folder, 'assets'))].find((file) =>
    /kinmora_launch_logo\.\w+\.png$/.test(file),
  );
  if (!logo) return '';
  const address = logo.slice(folder.length);
  const sizes = [1, 2, 3].map((density) => {
    const name = density === 1 ? address : address.replace('.png', `@${density}x.png`);
    return `${name} ${density}x`;
  });
  return `<link rel="preload" as="image" media="(max-width: 600px), (max-height: 500px)" imagesrcset="${sizes.join(', ')}" />`;
}

/**
 * Combines all small pictures into one file for each screen density, and returns the common beginning of the
 * files' names. `src/platform/fetchIcons.web.ts` loads one of them.
 */
function packIcons(folder) {
  const icons = [...filesIn(join(folder, 'assets/src/image'))].filter(
    (file) => file.endsWith('@2x.png') && statSync(file).size < 6000,
  );
  const packs = ['', '@2x', '@3x'].map((density) => {
    const contentOf = (icon) => readFileSync(icon.replace('@2x', density)).toString('base64');
    const entries = icons.map((icon) => [
      icon.slice(folder.length).replace('@2x', ''),
      `data:image/png;base64,${contentOf(icon)}`,
    ]);
    return { density, text: JSON.stringify(Object.fromEntries(entries)) };
  });
  const hash = createHash('md5')
    .update(packs.map(({ text }) => text).join())
    .digest('hex');
  for (const { density, text } of packs)
    writeFileSync(join(folder, `assets/icons.${hash}${density}.json`), text);
  return `/assets/icons.${hash}`;
}

/** Builds an app into a folder, unless that folder contains a build of the same sources. */
async function build({
  title = 'Building the app',
  project = '.',
  platform = 'web',
  target = join(root, 'dist'),
  sources = SOURCES,
} = {}) {
  const mark = join(target, '.built');
  const hash = hashOf(sources);
  if (existsSync(mark) && readFileSync(mark, 'utf8') === hash) return target;
  console.log(`${title} …`);
  const fresh = `${target}.new`;
  rmSync(fresh, { recursive: true, force: true });
  await run(bin('expo'), ['export', '--platform', platform, '--output-dir', fresh, project], {
    title,
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1' },
  });
  if (platform === 'web') {
    finishPage(fresh, `${hash.slice(0, 10)}+local`);
    compress(fresh);
  }
  writeFileSync(join(fresh, '.built'), hash);
  rmSync(target, { recursive: true, force: true });
  renameSync(fresh, target);
  return target;
}

/** Builds the browser app. Meanwhile the local service's AI host learns what members' words mean. */
async function prepare() {
  const app = build();
  await require('./teach')();
  return app;
}

module.exports = { build, prepare };

if (require.main === module) prepare().catch(require('./setup').fail);
