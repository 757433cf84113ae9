// npm run bench: measures the production app, compares it with an empty app on the same packages, and prints a
// table.
const { join } = require('node:path');
const { build, prepare } = require('./build');
const { fail, install, root } = require('./setup');

const cached = (name) => join(root, 'node_modules/.cache/bench', name);
const empty = {
  project: 'scripts/bench/empty',
  sources: ['scripts/bench/empty/index.tsx', 'src/navigation', 'package-lock.json'],
};

async function bench() {
  await install();
  // The awaits inside the literal run one after another, so no two of these steps compete for the
  // machine. The keys are the fields that `measure` expects in its `Bench`.
  const builds = {
    app: await prepare(),
    android: await build({
      title: 'Building the Android app',
      platform: 'android',
      target: cached('android'),
    }),
    empty: await build({ ...empty, title: 'Building the empty app', target: cached('empty') }),
    emptyAndroid: await build({
      ...empty,
      title: 'Building the empty Android app',
      platform: 'android',
      target: cached('empty-android'),
    }),
  };
  const browserPath = await require('./browser').browser();
  // Must come before the next line: it registers the loader that lets `require` take a .ts file.
  require('tsx/cjs');
  // Words after the script's name choose the parts, so `chat size` gives ['chat', 'size'] and none
  // means all.
  await require('./bench/main.ts').measure({ ...builds, browserPath, only: process.argv.slice(2) });
  process.exit(0);
}

bench().catch(fail);
