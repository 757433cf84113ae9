/**
 * Replaces every `import()`. The code that several screens share is in two files, which the HTML page doesn't
 * load itself. One is loaded with the first screen, the other with any further one.
 */
const load = require('expo/internal/async-require-module');

const { kinmoraSharedCode } = globalThis;

function importOnDemand(id, files, name) {
  if (!kinmoraSharedCode) return load(id, files, name);
  load.prefetch(id, files);
  const { first, rest, firstId } = kinmoraSharedCode;
  const shared = id < firstId ? [first, rest] : [first];
  return Promise.all(shared.map(globalThis.__loadBundleAsync)).then(() => load(id, files, name));
}

module.exports = Object.assign(importOnDemand, load);
