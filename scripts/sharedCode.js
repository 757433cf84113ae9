// Splits the code that several screens share into two files, so that the app's start loads only what it needs.
const { createHash } = require('node:crypto');
const { readdirSync, readFileSync, rmSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');

/** What every start needs: the first tab, and the layers over all pages. */
const FIRST = [
  'src/discovery/Home/index.tsx',
  'src/ui/layers/Layers.tsx',
  'src/ui/layers/DropDownBanner.tsx',
  'src/ui/layers/GlobalAlertModal.tsx',
].map((file) => join(__dirname, '..', file));

/** The ids of these modules in the build. The bundler counts all others from 0. */
const FIRST_ID = 1_000_000;

const firstId = (path) => (FIRST.includes(path) ? FIRST_ID + FIRST.indexOf(path) : undefined);

/** Matches the end of a bundled module, which contains its id and the ids of the modules that it imports. */
const END = /,(\d+),(\[[\d,]*\]|\{[^{]*(?:\{[^}]*\})?\})\);\s*(?:__r\([\s\S]*|\/\/[\s\S]*)?$/;

function* modulesIn(file) {
  for (const code of readFileSync(file, 'utf8').split(/^(?=__d\()/m)) {
    if (!code.startsWith('__d(')) continue;
    const [, id, list] = END.exec(code) ?? [];
    if (!id) throw new Error(`The bundler writes its modules in another way now: …${code.slice(-200)}`);
    const { paths = {}, ...needs } = JSON.parse(list);
    yield { id: Number(id), code, needs: Object.values(needs).filter((need) => !(need in paths)) };
  }
}

/**
 * Replaces the shared file by two files: the modules needed at the start, and the rest. Returns their names,
 * which `src/importOnDemand.js` needs, and the names of all files that every start fetches.
 */
function divide(folder, shared) {
  const modules = new Map();
  for (const file of readdirSync(folder).filter((name) => name.endsWith('.js'))) {
    for (const module of modulesIn(join(folder, file))) modules.set(module.id, { ...module, file });
  }
  const first = new Set();
  const add = (id) => {
    if (first.has(id) || !modules.has(id)) return;
    first.add(id);
    modules.get(id).needs.forEach(add);
  };
  FIRST.forEach((_, index) => {
    if (!modules.has(FIRST_ID + index)) throw new Error(`${FIRST[index]} isn't in the build`);
    add(FIRST_ID + index);
  });

  const common = [...modules.values()].filter(({ file }) => file === shared);
  const write = (name, part) => {
    const code = part.map((module) => module.code).join('');
    const file = `__${name}-${createHash('md5').update(code).digest('hex')}.js`;
    writeFileSync(join(folder, file), code);
    return file;
  };
  const inFirst = ({ id }) => first.has(id);
  const files = {
    first: write('first', common.filter(inFirst)),
    rest: write(
      'rest',
      common.filter((module) => !inFirst(module)),
    ),
  };
  rmSync(join(folder, shared));
  const screens = FIRST.map((_, index) => modules.get(FIRST_ID + index).file);
  return { ...files, atStart: [files.first, ...screens] };
}

module.exports = { divide, FIRST_ID, firstId };
