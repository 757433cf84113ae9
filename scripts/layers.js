// Part of npm run check: the app's folders may only import each other in one direction.
const { readdirSync, readFileSync } = require('node:fs');
const { dirname, join, relative, resolve } = require('node:path');
const { preProcessFile } = require('typescript');

const src = join(__dirname, '../src');

/** Each line may import itself and the lines above it. Different names on one line can't import each other. */
const LAYERS = [
  'appConstants buildRevision image settings theme',
  'store',
  'platform',
  'shell',
  'ui',
  'agent',
  'account assistant chat discovery events membership pages profile projects recruit terminal',
  'navigation',
  'routes',
  'openByAddress assistantProfile',
  'App',
].map((line) => line.split(' '));

const levelOf = (name) => LAYERS.findIndex((names) => names.includes(name));

/** Returns the folder or file directly under src/ that contains this path. */
const partOf = (path) =>
  relative(src, path)
    .split('/')[0]
    .replace(/(\.web|\.native)?\.tsx?$/, '');

function wrongImports(file) {
  const own = partOf(file);
  return preProcessFile(readFileSync(file, 'utf8'))
    .importedFiles.map(({ fileName }) => fileName)
    .filter((name) => name.startsWith('.'))
    .filter((name) => {
      const other = partOf(resolve(dirname(file), name));
      return other !== own && !(levelOf(other) >= 0 && levelOf(other) < levelOf(own));
    })
    .map((name) => `src/${relative(src, file)} imports ${name}`);
}

function checkLayers() {
  const files = readdirSync(src, { recursive: true })
    .filter((name) => /\.tsx?$/.test(name) && !/\.test\.|\.d\.ts$/.test(name))
    .map((name) => join(src, name));
  const wrong = files.flatMap(wrongImports);
  if (wrong.length) throw new Error(`Imports run one way, as scripts/layers.js says:\n${wrong.join('\n')}`);
}

module.exports = { checkLayers };
