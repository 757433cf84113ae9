/**
 * What every `import()` becomes. The code that several screens share lies in one file; the page doesn't wait for it
 * at its start, it comes along with the first screen.
 */
const load = require('expo/internal/async-require-module');

const { kinmoraSharedCode } = globalThis;

function importOnDemand(id, files, name) {
  if (!kinmoraSharedCode) return load(id, files, name);
  load.prefetch(id, files);
  return globalThis.__loadBundleAsync(kinmoraSharedCode).then(() => load(id, files, name));
}

module.exports = Object.assign(importOnDemand, load);
