// npm test: all checks and tests. Works in a fresh clone.
const { bin, fail, install, run } = require('./setup');

/**
 * If `work` fails, the error passes through to the caller and the "done" line isn't printed.
 */
async function step(title, work) {
  const start = Date.now();
  console.log(`\n— ${title}`);
  await work();
  console.log(`  done in ${Math.round((Date.now() - start) / 1000)} s`);
}

/**
 * Steps run one after another and the first failure ends the run. Each loads its script only when
 * it starts, thus after install() has brought the packages.
 */
async function test() {
  await install();
  await step('Types and lint', () => require('./check').check());
  await step('Logic', () => run(bin('jest'), [], { title: 'The logic tests' }));
  await step('Android bundle', () => require('./androidBundle').checkAndroidBundle());
  await step('The app for Expo Go', () => require('./expoGo').checkExpoGo());
  await step('Journeys in a browser', () => require('./e2e').e2e());
  console.log('\nAll passed.');
}

test().catch(fail);
