// What all commands need: the installed packages, and functions to run programs.
const { spawn } = require('node:child_process');
const { once } = require('node:events');
const { existsSync, readFileSync } = require('node:fs');
const { createServer } = require('node:net');
const { join } = require('node:path');

const root = join(__dirname, '..');
const read = (file) => JSON.parse(readFileSync(join(root, file), 'utf8'));

/** Runs a command until it ends. Ctrl-C reaches it too. */
function run(command, args, options = {}) {
  return new Promise((resolve, reject) => {
    const child = spawn(command, args, { cwd: root, stdio: 'inherit', ...options });
    const pass = (signal) => child.kill(signal);
    process.on('SIGINT', pass);
    process.on('SIGTERM', pass);
    child.on('error', reject);
    child.on('exit', (code, signal) => {
      process.off('SIGINT', pass);
      process.off('SIGTERM', pass);
      if (signal) process.exit(130);
      if (code === 0) resolve();
      else reject(new Error(`${options.title ?? [command, ...args].join(' ')} failed`));
    });
  });
}

/** Returns the path of an installed package's program. */
const bin = (name) => join(root, 'node_modules/.bin', name);

/** npm writes this file at the end of an installation. After an interrupted one it is missing. */
function installed() {
  if (!existsSync(join(root, 'node_modules/.package-lock.json'))) return false;
  const have = read('node_modules/.package-lock.json').packages;
  return Object.entries(read('package-lock.json').packages).every(
    ([path, wanted]) => !path || (have[path] ? have[path].version === wanted.version : wanted.optional),
  );
}

async function install() {
  if (installed()) return;
  console.log('Installing packages (about half a minute) …');
  await run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    title: 'Installing the packages',
  });
}

/** Checks the port first, so that nobody waits for a build that can't be served. */
async function needPort(port, advice) {
  const probe = createServer();
  try {
    await once(probe.listen(port, '127.0.0.1'), 'listening');
  } catch {
    throw new Error(`Port ${port} is in use or can't be used; ${advice}`);
  }
  probe.close();
  await once(probe, 'close');
}

/** Prints the error in one line and ends the command. */
function fail(error) {
  console.error(`\n${error.message ?? error}`);
  process.exit(1);
}

module.exports = { bin, fail, install, needPort, root, run };
