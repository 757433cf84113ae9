// The development server, which builds the app's code when a browser or a phone asks for it.
const { spawn } = require('node:child_process');
const { bin, root } = require('./setup');

/**
 * Starts it for this machine's browsers only, or for phones with Expo Go. The options are those of `spawn`.
 */
function startBundler(port, { phone, env, ...options }) {
  const own = phone
    ? // All code is sent at once. Otherwise no further page would open after a lost connection.
      { EXPO_NO_METRO_LAZY: '1' }
    : // Hides the QR code for phones, which couldn't reach the server.
      { EXPO_UNSTABLE_HEADLESS: '1' };
  return spawn(bin('expo'), ['start', phone ? '--go' : '--localhost', '--port', String(port)], {
    cwd: root,
    env: {
      ...process.env,
      BROWSER: 'none',
      EXPO_NO_DEPENDENCY_VALIDATION: '1',
      EXPO_NO_TELEMETRY: '1',
      ...own,
      ...env,
    },
    ...options,
  });
}

module.exports = { startBundler };
