const { join } = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

// The packages and the navigation are those of the app, three folders up.
const config = getDefaultConfig(__dirname);
const app = join(__dirname, '../../..');
config.watchFolders = [join(app, 'node_modules'), join(app, 'src')];
config.resolver.nodeModulesPaths = [join(app, 'node_modules')];

module.exports = config;
