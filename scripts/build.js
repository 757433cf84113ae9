// Builds apps, each only when its sources have changed since the last time.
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

const SOURCES = [
  'index.ts',
  'src',
  'public',
  'app.json',
  'babel.config.js',
  'metro.config.js',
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
 * Writes into the page which build it is, since unchanged modules come from the bundler's cache, and where the code
 * lies that screens share: `src/importOnDemand.js` fetches it later than the bundler would have it.
 */
function finishPage(file, revision) {
  let page = readFileSync(file, 'utf8');
  let shared = '';
  page = page.replace(/<script src="([^"]*\/__common-[^"]*)" defer><\/script>/, (_, address) => {
    shared = address;
    return '';
  });
  const values = `kinmoraBuild=${JSON.stringify(revision)};kinmoraSharedCode=${JSON.stringify(shared)}`;
  writeFileSync(file, page.replace('<head>', `<head><script>${values}</script>`));
}

/** The small pictures by address: `src/platform/fetchIcons.web.ts` fetches them before they are shown. */
function listIcons(folder) {
  const icons = [...filesIn(join(folder, 'assets/src/image'))]
    .filter((file) => file.endsWith('@2x.png') && statSync(file).size < 6000)
    .map((file) => file.slice(folder.length).replace('@2x', ''));
  writeFileSync(join(folder, 'assets/icons.json'), JSON.stringify(icons));
}

/** Builds an app into a folder, unless it is there and the sources are the same. */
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
    finishPage(join(fresh, 'index.html'), `${hash.slice(0, 10)}+local`);
    listIcons(fresh);
    compress(fresh);
  }
  writeFileSync(join(fresh, '.built'), hash);
  rmSync(target, { recursive: true, force: true });
  renameSync(fresh, target);
  return target;
}

module.exports = { build };

if (require.main === module) build().catch(require('./setup').fail);
