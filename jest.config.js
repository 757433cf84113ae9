const { setupFiles: _stand, watchPlugins: _, ...android } = require('jest-expo/android/jest-preset');

const browser = {
  displayName: 'browser',
  preset: 'jest-expo/web',
  roots: ['<rootDir>/src', '<rootDir>/service'],
  setupFiles: ['./test/setup.ts'],
  transform: { '\\.(gif|jpg|png)$': '<rootDir>/test/picture.js' },
};

/** React Native's own code for Android; only what is native in it is played. */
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
  // A phone's bundler translates the packages too; these are the translator's own, or run beside the app.
  transformIgnorePatterns: ['/node_modules/(@babel|@react-native/(babel|codegen)|node-sqlite3-wasm|ws)'],
};

module.exports = {
  projects: [browser, phone],
  // Each worker loads the whole app: with one a core they get in each other's way and end slowly.
  maxWorkers: '50%',
  // A busy machine is no fault of a test.
  testTimeout: 30_000,
};
