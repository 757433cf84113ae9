/**
 * What every `import()` becomes. The code that several screens share lies in two files, which the page doesn't wait
 * for at its start: one comes along with the first screen, the rest with any other.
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
