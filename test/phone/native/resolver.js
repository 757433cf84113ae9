// Resolves packages as the phone's bundler does: by their `react-native` entry if they have one.
module.exports = (path, options) =>
  options.defaultResolver(path, {
    ...options,
    packageFilter: (found) => {
      const { name, main, exports, 'react-native': entry } = found;
      return {
        ...found,
        main: typeof entry === 'string' ? entry : main,
        // The tests import files of React Native that its `exports` don't list.
        exports: name === 'react-native' ? undefined : exports,
      };
    },
  });
