// Lets the AI host learn what members' words mean. If the lessons haven't changed since the last time, this only takes
// a moment. Jest calls it before its workers start.
const tsx = require('tsx/cjs/api');

module.exports = async () => tsx.require('../service/agent/talk/learned.ts', __filename).learned();
