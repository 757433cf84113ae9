// npm run e2e [-- files or options]: the end-to-end tests of the built app in a real browser.
const { bin, fail, install, run } = require('./setup');

async function e2e(args = []) {
  await install();
  await require('./build').prepare();
  const browserPath = await require('./browser').browser();
  await run(bin('playwright'), ['test', ...args], {
    title: 'The journeys',
    env: { ...process.env, BROWSER_PATH: browserPath },
  });
}

module.exports = { e2e };

if (require.main === module) e2e(process.argv.slice(2)).catch(fail);
