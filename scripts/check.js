// npm run check runs these checks side by side: types for browser, Android and Node.js, format, lint, the
// direction of imports, equal exports of files for phone and browser, and unused exports.
const { bin, fail, install, run } = require('./setup');

async function check() {
  await install();
  const results = await Promise.allSettled([
    run(bin('biome'), ['check', '.'], { title: 'Lint' }),
    run(bin('tsc'), ['-p', 'tsconfig.json', '--noEmit'], { title: 'Types for the browser' }),
    run(bin('tsc'), ['-p', 'tsconfig.android.json', '--noEmit'], { title: 'Types for Android' }),
    run(bin('tsc'), ['-p', 'tsconfig.node.json', '--noEmit'], {
      title: 'Types for service, scripts and tests',
    }),
    (async () => require('./layers').checkLayers())(),
    (async () => require('./variants').checkVariants())(),
    (async () => require('./unused').checkUnused())(),
  ]);
  const failures = results.filter((result) => result.status === 'rejected');
  if (failures.length) throw new Error(failures.map((failure) => failure.reason.message).join('\n'));
}

module.exports = { check };

if (require.main === module) check().catch(fail);
