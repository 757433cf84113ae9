module.exports = {
  preset: 'jest-expo/web',
  roots: ['<rootDir>/src', '<rootDir>/service'],
  setupFiles: ['./test/setup.ts'],
  // Each worker loads the whole app: with one a core they get in each other's way and end slowly.
  maxWorkers: '50%',
  // A busy machine is no fault of a test.
  testTimeout: 30_000,
  transform: { '\\.(gif|jpg|png)$': '<rootDir>/test/picture.js' },
};
