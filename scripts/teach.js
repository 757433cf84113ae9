// Lets the AI host learn what members' words mean: each subject in its own process, because that takes seconds. If the
// lessons haven't changed since the last time, this only takes a moment. Jest calls it before its workers start.
const { execFile } = require('node:child_process');
const { promisify } = require('node:util');

const teach = (subject) => promisify(execFile)(process.execPath, [__filename, subject]);

module.exports = () => Promise.all(Object.keys(require('../service/content/sayings.json')).map(teach));

if (require.main === module)
  require('tsx/cjs/api').require('../service/agent/talk/learned.ts', __filename).learned(process.argv[2]);
