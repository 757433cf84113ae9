const { join } = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');
const { firstId } = require('./scripts/sharedCode');

const config = getDefaultConfig(__dirname);
config.transformer.asyncRequireModulePath = join(__dirname, 'src/importOnDemand.js');
// The bundler's cache doesn't depend on the setting above, so this makes the cached modules invalid.
config.cacheVersion = 'importOnDemand';

const { createModuleIdFactory } = config.serializer;
config.serializer.createModuleIdFactory = () => {
  const idOf = createModuleIdFactory();
  return (path) => firstId(path) ?? idOf(path);
};

module.exports = config;
