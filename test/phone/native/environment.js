// The Jest environment for the phone's code, which has no web page. Modules that can't run in it are loaded
// outside and passed in as `outside`.
const { readFileSync } = require('node:fs');
const { join } = require('node:path');
const { Script } = require('node:vm');
const { TestEnvironment } = require('jest-environment-node');
const { require: load } = require('tsx/cjs/api');

module.exports = class extends TestEnvironment {
  exportConditions = () => ['require', 'react-native'];

  async setup() {
    await super.setup();
    const { loadYoga } = await import('yoga-layout/load');
    const service = (part) => load(join(__dirname, `../../../service/${part}.ts`), __filename);
    const run = (file) => new Script(readFileSync(file, 'utf8'), file).runInContext(this.getVmContext());
    this.global.outside = { service, run, yoga: await loadYoga() };
  }
};
