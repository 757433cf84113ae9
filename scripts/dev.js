// npm run dev: the app with live reload in a browser. npm run phone: the same on a phone with Expo Go.
const { spawn } = require('node:child_process');
const { once } = require('node:events');
const { networkInterfaces } = require('node:os');
const { setTimeout: wait } = require('node:timers/promises');
const { startBundler } = require('./bundler');
const { bin, fail, install, needPort, root } = require('./setup');

const phone = process.argv.includes('--phone');

/** Whether the machine is in any network. Expo chooses the address for phones. */
const isConnected = () =>
  Object.values(networkInterfaces())
    .flat()
    .some(({ family, internal }) => family === 'IPv4' && !internal);

/** Expo Go can only open apps of its own SDK. */
function introduce() {
  if (!phone)
    return console.log('The app with live reload: http://127.0.0.1:8081 (its service: port 8080)\n');
  const [sdk] = require('expo/package.json').version.split('.');
  console.log(`  On an Android phone in the same network:
    1. Install Expo Go for SDK ${sdk} from https://expo.dev/go. The one in the app store is for another SDK.
    2. Scan the code below with it.

  While this runs, everybody in your network can reach the local service and the app's code.
`);
}

async function dev() {
  for (const port of [8080, 8081]) await needPort(port, 'the app expects its service and its code there.');
  if (phone && !isConnected())
    throw new Error('This machine is in no network in which a phone could reach it.');
  await install();
  await require('./teach')();
  const service = spawn(bin('tsx'), ['watch', '--clear-screen=false', 'service/main.ts'], {
    cwd: root,
    env: { ...process.env, HOST: phone ? '0.0.0.0' : '127.0.0.1', PORT: '8080' },
    stdio: ['ignore', 'inherit', 'inherit'],
  });
  const ends = [once(service, 'exit')];
  // Ctrl-C reaches service and bundler directly. If one of them ends, the other is ended too.
  process.on('SIGINT', () => {});
  process.on('SIGTERM', () => service.kill());
  // Lets the service speak first, so that the code for the phone is below the explanations.
  while (!(await fetch('http://127.0.0.1:8080').catch(() => false))) {
    if (service.exitCode !== null || service.signalCode) return;
    await wait(100);
  }
  introduce();
  const bundler = startBundler(8081, { phone, stdio: 'inherit' });
  ends.push(once(bundler, 'exit'));
  const [code] = await Promise.race(ends);
  service.kill();
  bundler.kill();
  await Promise.all(ends);
  process.exitCode = code ?? 0;
}

dev().catch(fail);
