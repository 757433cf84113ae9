// Part of npm test: checks that stock Expo Go can load the app, as npm run phone needs it.
const { spawn } = require('node:child_process');
const { once } = require('node:events');
const { existsSync } = require('node:fs');
const { createServer } = require('node:net');
const { join } = require('node:path');
const { setTimeout: wait } = require('node:timers/promises');
const { bin, root } = require('./setup');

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

async function checkExpoGo() {
  checkNativePackages();
  const port = await freePort();
  const bundler = spawn(bin('expo'), ['start', '--go', '--port', String(port)], {
    cwd: root,
    stdio: ['ignore', 'ignore', 'inherit'],
    env: {
      ...process.env,
      CI: '1',
      EXPO_NO_DEPENDENCY_VALIDATION: '1',
      EXPO_NO_TELEMETRY: '1',
      EXPO_OFFLINE: '1',
      // Otherwise it downloads a debugger.
      EXPO_UNSTABLE_HEADLESS: '1',
    },
  });
  const ended = once(bundler, 'exit');
  try {
    const { launchAsset } = await manifestFrom(`http://127.0.0.1:${port}/`, bundler);
    const answer = await fetch(launchAsset.url);
    const code = await answer.text();
    // If the build failed, the answer contains the error instead of the code.
    if (!answer.ok || !code.includes('__r(')) throw new Error(`Expo Go gets no code: ${code.slice(0, 2000)}`);
  } finally {
    bundler.kill();
    await ended;
  }
}

module.exports = { checkExpoGo };
