// Finds a browser for the end-to-end tests, or installs one.
const { accessSync, constants, existsSync } = require('node:fs');
const { delimiter, join } = require('node:path');
const { bin, run } = require('./setup');

/**
 * In order of preference. The name counts before the folder: a `chromium-headless-shell` in the
 * last folder of PATH wins over a `chromium` in the first.
 */
const NAMES = [
  'chromium-headless-shell',
  'chromium',
  'google-chrome',
  'google-chrome-stable',
  'chromium-browser',
];

function findBrowser() {
  // A path named by the user wins over any search and is returned without a check that the file
  // exists.
  if (process.env.BROWSER_PATH) return process.env.BROWSER_PATH;
  for (const name of NAMES) {
    for (const folder of (process.env.PATH ?? '').split(delimiter)) {
      const file = join(folder, name);
      try {
        // `accessSync` throws if the file is missing or can't be executed; the empty `catch` then
        // lets the search go on.
        accessSync(file, constants.X_OK);
        return file;
      } catch {}
    }
  }
}

/** Returns the browser that Playwright has installed. */
function ownBrowser() {
  // Playwright names the place where its browser belongs even if none is installed, so the file
  // has to be checked.
  const file = require('@playwright/test').chromium.executablePath();
  return existsSync(file) ? file : undefined;
}

async function browser() {
  const found = findBrowser() ?? ownBrowser();
  if (found) return found;
  console.log('Installing a browser for the journeys …');
  // Installing packages needs root. `getuid` doesn't exist on Windows, where this condition is
  // therefore false.
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
    const quiet = { env, stdio: ['ignore', 'ignore', 'inherit'] };
    await run('apt-get', ['update', '-qq'], quiet);
    const packages = ['chromium-headless-shell', 'fonts-noto-cjk'];
    await run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...packages], {
      ...quiet,
      title: 'Installing a browser with apt-get',
    });
  } else {
    await run(bin('playwright'), ['install', '--no-shell', 'chromium'], { title: 'Installing a browser' });
  }
  // Searches both places again, since apt-get installs into a folder of PATH and Playwright into
  // its own.
  const now = findBrowser() ?? ownBrowser();
  if (!now) throw new Error('No browser found; name one with BROWSER_PATH=…');
  return now;
}

module.exports = { browser };
