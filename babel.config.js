module.exports = (api) => ({
  presets: ['babel-preset-expo'],
  // Jest runs CommonJS modules, where `import()` doesn't work.
  plugins: api.env('test') ? ['@babel/plugin-transform-dynamic-import'] : [],
});
