// Part of npm test: checks that stock Expo Go can run the app, as npm run phone needs it.
const { once } = require('node:events');
const { existsSync, mkdtempSync, rmSync, writeFileSync } = require('node:fs');
const { createServer } = require('node:net');
const { tmpdir } = require('node:os');
const { join } = require('node:path');
const { setTimeout: wait } = require('node:timers/promises');
const { startBundler } = require('./bundler');
const { bin, root, run } = require('./setup');

/** Expo Go can't load native code, so it must already contain every native package that the app uses. */
function checkNativePackages() {
  const brought = require('expo/bundledNativeModules.json');
  const isNative = (name) => existsSync(join(root, 'node_modules', name, 'android'));
  const missing = Object.keys(require('../package.json').dependencies).filter(
    (name) => isNative(name) && name !== 'expo' && !brought[name],
  );
  if (missing.length) throw new Error(`Expo Go of this SDK lacks ${missing.join(', ')}`);
}

async function freePort() {
  const server = createServer();
  await once(server.listen(0, '127.0.0.1'), 'listening');
  const { port } = server.address();
  server.close();
  return port;
}

/** Repeats the request until the bundler listens. */
async function manifestFrom(address, bundler) {
  const headers = { 'expo-platform': 'android', accept: 'application/expo+json,application/json' };
  for (;;) {
    const answer = await fetch(address, { headers }).catch(() => undefined);
    if (answer?.ok) return answer.json();
    if (answer) throw new Error(`Expo Go gets no manifest but ${answer.status}: ${await answer.text()}`);
    if (bundler.exitCode !== null) throw new Error('The bundler for Expo Go has ended by itself.');
    await wait(200);
  }
}

/** Returns the app's code as Expo Go loads it. */
async function fetchCode() {
  const port = await freePort();
  const bundler = startBundler(port, {
    phone: true,
    stdio: ['ignore', 'ignore', 'inherit'],
    // Without the last one, it would download a debugger.
    env: { CI: '1', EXPO_OFFLINE: '1', EXPO_UNSTABLE_HEADLESS: '1' },
  });
  const ended = once(bundler, 'exit');
  try {
    const { launchAsset } = await manifestFrom(`http://127.0.0.1:${port}/`, bundler);
    const answer = await fetch(launchAsset.url);
    const code = await answer.text();
    // If the build failed, the answer contains the error instead of the code.
    if (!answer.ok || !code.includes('__r(')) throw new Error(`Expo Go gets no code: ${code.slice(0, 2000)}`);
    return code;
  } finally {
    bundler.kill();
    await ended;
  }
}

/** Runs the code on the simulated phone. The bundler has ended, so this also shows that the app can do without. */
async function checkExpoGo() {
  checkNativePackages();
  const folder = mkdtempSync(join(tmpdir(), 'expo-go-'));
  try {
    const file = join(folder, 'app.js');
    writeFileSync(file, await fetchCode());
    await run(bin('jest'), ['--selectProjects', 'phone', '--', 'test/phone/newcomer'], {
      title: 'The app in Expo Go',
      env: { ...process.env, EXPO_GO_CODE: file },
    });
  } finally {
    rmSync(folder, { recursive: true });
  }
}

module.exports = { checkExpoGo };
