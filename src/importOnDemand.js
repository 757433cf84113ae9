/**
 * Replaces every `import()`. The code that several screens share is in two files, which the HTML page doesn't
 * load itself. One is loaded with the first screen, the other with any further one.
 */
const load = require('expo/internal/async-require-module');

const { kinmoraSharedCode } = globalThis;

/** The same as for requests to the service. */
const PATIENCE = 15_000;

/** The requests for a file that hasn't arrived in time. They may still succeed. */
const slow = new Map();

/**
 * Loads a file of code, or fails if it doesn't arrive in time. The next call then also requests it under another
 * address, because browser and bundler would only wait for the first request.
 */
async function fetchFile(file) {
  const earlier = slow.get(file) ?? [];
  const request = globalThis.__loadBundleAsync(earlier.length ? `${file}?${earlier.length}` : file);
  let timer;
  const limit = new Promise((_, reject) => {
    timer = setTimeout(() => {
      slow.set(file, [...earlier, request]);
      reject(new Error(`${file} doesn't arrive`));
    }, PATIENCE);
  });
  try {
    await Promise.race([limit, earlier.length ? Promise.any([...earlier, request]) : request]);
  } finally {
    clearTimeout(timer);
  }
}

async function importOnDemand(id, files, name) {
  if (!kinmoraSharedCode) return load(id, files, name);
  const { first, rest, firstId } = kinmoraSharedCode;
  const needed = [files?.[id], first, id < firstId && rest].filter(Boolean);
  await Promise.all(needed.map(fetchFile));
  return load(id, files, name);
}

module.exports = Object.assign(importOnDemand, load);
