const { setupFiles: _stand, watchPlugins: _, ...android } = require('jest-expo/android/jest-preset');

const browser = {
  displayName: 'browser',
  preset: 'jest-expo/web',
  roots: ['<rootDir>/src', '<rootDir>/service'],
  setupFiles: ['./test/setup.ts'],
  transform: { '\\.(gif|jpg|png)$': '<rootDir>/test/picture.js' },
};

/** Runs React Native's own code for Android. Only its native modules are replaced by stand-ins. */
const phone = {
  ...android,
  transform: {
    '\\.(gif|jpg|png)$': '<rootDir>/test/phone/native/picture.js',
    ...android.transform,
  },
  displayName: 'phone',
  roots: ['<rootDir>/test/phone'],
  testEnvironment: '<rootDir>/test/phone/native/environment.js',
  resolver: '<rootDir>/test/phone/native/resolver.js',
  setupFilesAfterEnv: ['<rootDir>/test/phone/native/setup.ts'],
  // Packages are transformed too, as in a phone's bundler. The exceptions are parts of the transformer itself
  // and packages that run outside the simulated phone.
  transformIgnorePatterns: ['/node_modules/(@babel|@react-native/(babel|codegen)|node-sqlite3-wasm|ws)'],
};

module.exports = {
  projects: [browser, phone],
  globalSetup: './scripts/teach.js',
  // Each worker loads the whole app. With one per core they slow each other down.
  maxWorkers: '50%',
  // Long enough for a busy machine.
  testTimeout: 30_000,
};
