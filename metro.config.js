const { join } = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');
const { firstId } = require('./scripts/sharedCode');

const config = getDefaultConfig(__dirname);
config.transformer.asyncRequireModulePath = join(__dirname, 'src/importOnDemand.js');
// The bundler doesn't see by itself that the line above changes what it has in its cache.
config.cacheVersion = 'importOnDemand';

const { createModuleIdFactory } = config.serializer;
config.serializer.createModuleIdFactory = () => {
  const idOf = createModuleIdFactory();
  return (path) => firstId(path) ?? idOf(path);
};

module.exports = config;
