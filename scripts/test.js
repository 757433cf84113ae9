// npm test: everything that can be checked on this machine, from a fresh clone.
const { rmSync } = require('node:fs');
const { join } = require('node:path');
const { bin, fail, install, root, run } = require('./setup');

async function step(title, work) {
  const start = Date.now();
  console.log(`\n— ${title}`);
  await work();
  console.log(`  done in ${Math.round((Date.now() - start) / 1000)} s`);
}

async function test() {
  await install();
  await step('Types and lint', () => require('./check').check());
  await step('Logic', () => run(bin('jest'), [], { title: 'The logic tests' }));
  await step('Android bundle', async () => {
    const folder = join(root, 'dist.android');
    await run(bin('expo'), ['export', '--platform', 'android', '--output-dir', 'dist.android'], {
      title: 'The Android bundle',
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1' },
    });
    rmSync(folder, { recursive: true, force: true });
  });
  await step('The app for Expo Go', () => require('./expoGo').checkExpoGo());
  await step('Journeys in a browser', () => require('./e2e').e2e());
  console.log('\nAll passed.');
}

test().catch(fail);
