const { join } = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

// Uses the app's packages and navigation, which are three folders up.
const config = getDefaultConfig(__dirname);
const app = join(__dirname, '../../..');
config.watchFolders = [join(app, 'node_modules'), join(app, 'src')];
config.resolver.nodeModulesPaths = [join(app, 'node_modules')];

module.exports = config;
