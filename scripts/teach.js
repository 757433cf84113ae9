// Lets the AI host learn what members' words mean: each subject in its own process, because that takes seconds. If the
// lessons haven't changed since the last time, this only takes a moment. Jest calls it before its workers start.
const { execFile } = require('node:child_process');
const { readdirSync } = require('node:fs');
const { join, parse } = require('node:path');
const { promisify } = require('node:util');

const teach = (subject) => promisify(execFile)(process.execPath, [__filename, subject]);

const subjects = readdirSync(join(__dirname, '../service/content/sayings')).map((file) => parse(file).name);

module.exports = () => Promise.all(subjects.map(teach));

if (require.main === module)
  require('tsx/cjs/api').require('../service/agent/talk/learned.ts', __filename).learned(process.argv[2]);
