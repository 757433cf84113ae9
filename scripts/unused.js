// Part of npm run check: every export must be used by another file or be listed in scripts/contract.js.
const { EXPORTS, STATE } = require('./contract');
const { readModules } = require('./modules');

const isTest = (file) => /\.test\.|^(e2e|test)\//.test(file);

/** Returns a function that tells who uses an export: `app`, only `tests`, or nobody. */
function findUsers({ modules, find }) {
  const users = new Map();
  /** Records a use. If `file` only passes the name on, the use also counts for the file that it comes from. */
  function use(file, name, user) {
    const key = `${file} ${name}`;
    if (users.get(key) === 'app' || users.get(key) === user) return;
    users.set(key, user);
    for (const { path, name: original, as } of modules.get(file).taken)
      if (as === '*' || as === name || (as && name === '*'))
        for (const other of find(file, path)) use(other, as === '*' ? name : original, user);
  }
  for (const { file, taken } of modules.values())
    for (const { path, name, as } of taken)
      if (!as) for (const other of find(file, path)) use(other, name, isTest(file) ? 'tests' : 'app');
  return (file, name) => {
    const found = [users.get(`${file} ${name}`), users.get(`${file} *`)];
    return found.find((user) => user === 'app') ?? found.find(Boolean);
  };
}

/** Leaves out types that their own file uses, and functions that their own file and tests use. */
function unusedExports({ modules, find }) {
  const userOf = findUsers({ modules, find });
  return [...modules.values()]
    .filter(({ file }) => /^(src|service)\//.test(file) && !isTest(file))
    .flatMap(({ file, exported, names }) =>
      [...exported].flatMap(([name, isType]) => {
        const user = userOf(file, name);
        const usedHere = names.get(name) > 1;
        const needed = isType ? user || usedHere : user === 'app' || (user && usedHere);
        return needed ? [] : [[file, name]];
      }),
    );
}

/** Returns a function that tells whether a file outside the store mentions a field. */
function findReaders({ modules }) {
  const pages = [...modules.values()].filter(({ file }) => /^src\/(?!store\/)/.test(file) && !isTest(file));
  return (field) => pages.some(({ names }) => names.has(field));
}

const listed = (table) =>
  Object.entries(table).flatMap(([place, names]) => names.split(/\s+/).map((name) => [place, name]));

const text = (entries) => entries.map(([place, name]) => `${place}: ${name}`);

function checkUnused() {
  const known = readModules();
  const contract = text(listed(EXPORTS));
  const unused = text(unusedExports(known));
  const extra = unused.filter((one) => !contract.includes(one));
  if (extra.length)
    throw new Error(`Nobody uses these. Remove them, or only their "export":\n${extra.join('\n')}`);
  const isRead = findReaders(known);
  const used = [
    ...contract.filter((one) => !unused.includes(one)),
    ...text(listed(STATE).filter(([, field]) => isRead(field))),
  ];
  if (used.length)
    throw new Error(`These are used by now. Take them off scripts/contract.js:\n${used.join('\n')}`);
}

module.exports = { checkUnused };
