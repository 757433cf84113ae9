// npm run dev: the app with live reload in a browser. npm run phone: the same for a phone with Expo Go.
const { spawn } = require('node:child_process');
const { networkInterfaces } = require('node:os');
const { bin, fail, install, root } = require('./setup');

const phone = process.argv.includes('--phone');

function networkAddress() {
  for (const list of Object.values(networkInterfaces())) {
    for (const { family, internal, address } of list ?? [])
      if (family === 'IPv4' && !internal) return address;
  }
  throw new Error('This machine has no network address that a phone could reach.');
}

async function dev() {
  await install();
  const host = phone ? '0.0.0.0' : '127.0.0.1';
  const env = { ...process.env, BROWSER: 'none', EXPO_NO_TELEMETRY: '1', HOST: host, PORT: '8080' };
  if (phone) {
    const address = networkAddress();
    env.REACT_NATIVE_PACKAGER_HOSTNAME = address;
    console.log(`The local service is open to your network while this runs: http://${address}:8080`);
    console.log('Scan the code below with the Expo Go app; phone and machine must share the network.');
  } else {
    console.log('The app with live reload: http://localhost:8081 (its service: port 8080)');
  }
  const children = [
    spawn(bin('tsx'), ['watch', '--clear-screen=false', 'service/main.ts'], {
      cwd: root,
      env,
      stdio: ['ignore', 'inherit', 'inherit'],
    }),
    spawn(bin('expo'), ['start', ...(phone ? ['--go'] : [])], { cwd: root, env, stdio: 'inherit' }),
  ];
  const end = (code) => {
    for (const child of children) child.kill('SIGTERM');
    process.exit(code);
  };
  for (const child of children) child.on('exit', (code) => end(code ?? 0));
  process.on('SIGINT', () => end(0));
  process.on('SIGTERM', () => end(0));
}

dev().catch(fail);
