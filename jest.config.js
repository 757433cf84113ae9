module.exports = {
  preset: 'jest-expo/web',
  roots: ['<rootDir>/src', '<rootDir>/service'],
  setupFiles: ['./test/setup.ts'],
  transform: { '\\.(gif|jpg|png)$': '<rootDir>/test/picture.js' },
};
