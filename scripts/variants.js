// Part of npm run check: files with one version for phones and one for the browser must export the same.
const { existsSync, readdirSync } = require('node:fs');
const { join } = require('node:path');
const ts = require('typescript');

const root = join(__dirname, '..');
const src = join(root, 'src');

/** Returns the import paths of the two versions of each file. Files with only one version are left out. */
function variants() {
  const isModule = (path) => ['.ts', '.tsx'].some((ending) => existsSync(join(src, path + ending)));
  return readdirSync(src, { recursive: true })
    .filter((file) => /\.web\.tsx?$/.test(file))
    .map((file) => file.replace(/\.web\.tsx?$/, ''))
    .map((name) => ({ phone: [`${name}.native`, name].find(isModule), browser: `${name}.web` }))
    .filter(({ phone }) => phone);
}

/** Lets the compiler check that each version can replace the other. */
function checkVariants() {
  const lines = variants().flatMap(({ phone, browser }, index) => [
    `import type * as phone${index} from './${phone}';`,
    `import type * as browser${index} from './${browser}';`,
    `export const p${index}: typeof phone${index} = {} as typeof browser${index};`,
    `export const b${index}: typeof browser${index} = {} as typeof phone${index};`,
  ]);
  const name = join(src, 'variants.ts');
  const { options } = ts.parseJsonConfigFileContent(
    {
      extends: './tsconfig.json',
      compilerOptions: { moduleSuffixes: [''], incremental: false, tsBuildInfoFile: null },
      files: [],
    },
    ts.sys,
    root,
  );
  const host = ts.createCompilerHost(options);
  const { fileExists, getSourceFile } = host;
  host.fileExists = (file) => file === name || fileExists(file);
  host.getSourceFile = (file, ...rest) =>
    file === name
      ? ts.createSourceFile(file, lines.join('\n'), ts.ScriptTarget.ESNext)
      : getSourceFile(file, ...rest);
  const program = ts.createProgram([name, join(src, 'types.d.ts')], options, host);
  const flaws = program.getSemanticDiagnostics(program.getSourceFile(name));
  if (flaws.length) {
    const texts = flaws.map(({ messageText }) =>
      ts.flattenDiagnosticMessageText(messageText, '\n').replaceAll(`${root}/`, ''),
    );
    throw new Error(`The versions for phone and browser differ:\n${texts.join('\n')}`);
  }
}

module.exports = { checkVariants };
