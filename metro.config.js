const { join } = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
config.transformer.asyncRequireModulePath = join(__dirname, 'src/importOnDemand.js');
// The bundler doesn't see by itself that the line above changes what it has in its cache.
config.cacheVersion = 'importOnDemand';

module.exports = config;
