// npm run dev: the app with live reload in a browser. npm run phone: the same on a phone with Expo Go.
const { spawn } = require('node:child_process');
const { once } = require('node:events');
const { networkInterfaces } = require('node:os');
const { bin, fail, install, needPort, root } = require('./setup');

const phone = process.argv.includes('--phone');

function networkAddress() {
  for (const list of Object.values(networkInterfaces())) {
    for (const { family, internal, address } of list ?? [])
      if (family === 'IPv4' && !internal) return address;
  }
  throw new Error('This machine has no network address that a phone could reach.');
}

async function dev() {
  for (const port of [8080, 8081]) await needPort(port, 'the app expects its service and its code there.');
  await install();
  await require('./teach')();
  const host = phone ? '0.0.0.0' : '127.0.0.1';
  const env = {
    ...process.env,
    BROWSER: 'none',
    EXPO_NO_DEPENDENCY_VALIDATION: '1',
    EXPO_NO_TELEMETRY: '1',
    HOST: host,
    PORT: '8080',
  };
  if (phone) {
    const address = networkAddress();
    env.REACT_NATIVE_PACKAGER_HOSTNAME = address;
    console.log(`The local service is open to your network while this runs: http://${address}:8080`);
    console.log('Scan the code below with the Expo Go app; phone and machine must share the network.');
  } else {
    // Hides the QR code for phones, which couldn't reach the service.
    env.EXPO_UNSTABLE_HEADLESS = '1';
    console.log('The app with live reload: http://localhost:8081 (its service: port 8080)');
  }
  const service = spawn(bin('tsx'), ['watch', '--clear-screen=false', 'service/main.ts'], {
    cwd: root,
    env,
    stdio: ['ignore', 'inherit', 'inherit'],
  });
  const bundler = spawn(bin('expo'), ['start', ...(phone ? ['--go'] : [])], {
    cwd: root,
    env,
    stdio: 'inherit',
  });

  // Ctrl-C reaches service and bundler directly. If one of them ends, the other is ended too.
  process.on('SIGINT', () => {});
  process.on('SIGTERM', () => service.kill());
  const ends = [once(service, 'exit'), once(bundler, 'exit')];
  const [code] = await Promise.race(ends);
  service.kill();
  bundler.kill();
  await Promise.all(ends);
  process.exitCode = code ?? 0;
}

dev().catch(fail);
