// Finds packages as the phone's bundler does: by their entry for React Native, if they have one.
module.exports = (path, options) =>
  options.defaultResolver(path, {
    ...options,
    packageFilter: (found) => {
      const { name, main, exports, 'react-native': entry } = found;
      return {
        ...found,
        main: typeof entry === 'string' ? entry : main,
        // Its inner files are asked for here.
        exports: name === 'react-native' ? undefined : exports,
      };
    },
  });
