// npm run bench: measures the production app beside an empty app of the same parts and prints one table.
const { existsSync } = require('node:fs');
const { join } = require('node:path');
const { bin, fail, install, root, run } = require('./setup');

async function buildEmpty() {
  const folder = join(root, 'node_modules/.cache/bench/empty');
  if (!existsSync(join(folder, 'index.html'))) {
    console.log('Building the empty app …');
    await run(bin('expo'), ['export', '--platform', 'web', '--output-dir', folder, 'scripts/bench/empty'], {
      title: 'Building the empty app',
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1' },
    });
  }
  return folder;
}

async function bench() {
  await install();
  const app = await require('./build').build();
  const empty = await buildEmpty();
  const browserPath = await require('./browser').browser();
  require('tsx/cjs');
  await require('./bench/main.ts').measure({ app, empty, browserPath, only: process.argv.slice(2) });
  process.exit(0);
}

bench().catch(fail);
