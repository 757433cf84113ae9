// The Jest environment for the phone's code, which has no web page. Modules that can't run in it are loaded
// outside and passed in as `outside`.
const { join } = require('node:path');
const { TestEnvironment } = require('jest-environment-node');
const { require: load } = require('tsx/cjs/api');

module.exports = class extends TestEnvironment {
  exportConditions = () => ['require', 'react-native'];

  async setup() {
    await super.setup();
    const { loadYoga } = await import('yoga-layout/load');
    const { createService } = load(join(__dirname, '../../../service/server.ts'), __filename);
    this.global.outside = { createService, yoga: await loadYoga() };
  }
};
