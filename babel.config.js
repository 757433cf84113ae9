module.exports = (api) => ({
  presets: ['babel-preset-expo'],
  // Jest runs CommonJS, which has no import() of its own.
  plugins: api.env('test') ? ['@babel/plugin-transform-dynamic-import'] : [],
});
