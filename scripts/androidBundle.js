// Part of npm test: bundles code and pictures as a release build for Android does.
const { readdirSync, rmSync } = require('node:fs');
const { join, parse } = require('node:path');
const { bin, root, run } = require('./setup');

/**
 * Android identifies pictures by their names without the extension, so two with the same name break the build.
 */
function checkNames(folder) {
  const seen = new Set();
  for (const file of readdirSync(folder, { recursive: true })) {
    const { dir, name, ext } = parse(file);
    const path = join(dir, name);
    if (ext && seen.has(path)) throw new Error(`Two pictures have the same name on Android: ${path}`);
    seen.add(path);
  }
}

async function checkAndroidBundle() {
  const folder = join(root, 'dist.android');
  const pictures = join(folder, 'res');
  const options = ['--platform', 'android', '--dev', 'false', '--entry-file', 'index.ts'];
  // The packages contain no compiler for Linux on ARM.
  if (process.platform !== 'linux' || process.arch === 'x64') options.push('--bytecode');
  const targets = ['--bundle-output', join(folder, 'index.android.bundle'), '--assets-dest', pictures];
  try {
    await run(bin('expo'), ['export:embed', ...options, ...targets], {
      title: 'The Android bundle',
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1' },
    });
    checkNames(pictures);
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
}

module.exports = { checkAndroidBundle };
