// Reads from the syntax of the source files what they export and import.
const { readdirSync, readFileSync } = require('node:fs');
const { dirname, join } = require('node:path');
const ts = require('typescript');

const root = join(__dirname, '..');
const FOLDERS = ['src', 'service', 'e2e', 'test', 'scripts'];

/** The endings that an import path can leave out. */
const ENDINGS = ['', '.web', '.native', '/index', '/index.web', '/index.native']
  .flatMap((half) => [`${half}.ts`, `${half}.tsx`])
  .concat('');

function sources() {
  const files = FOLDERS.flatMap((folder) =>
    readdirSync(join(root, folder), { recursive: true }).map((name) => join(folder, name)),
  );
  return [...files, 'index.ts'].filter((name) => /(?<!\.d)\.tsx?$|\.js$/.test(name));
}

/** Returns the path in `import('./x')`, `require('./x')` or the type `import('./x')`. */
function loadedPath(node) {
  if (ts.isImportTypeNode(node)) return node.argument.literal;
  if (!ts.isCallExpression(node)) return undefined;
  const { expression, arguments: given } = node;
  const loads = expression.kind === ts.SyntaxKind.ImportKeyword || expression.text === 'require';
  return loads && given[0] && ts.isStringLiteral(given[0]) ? given[0] : undefined;
}

/** Returns the names that a statement declares. */
function declared({ declarationList, name }) {
  const inPattern = (one) => one.name?.elements?.flatMap(inPattern) ?? one.name?.text;
  return declarationList?.declarations.flatMap(inPattern) ?? [name?.text];
}

function readModule(file) {
  const text = readFileSync(join(root, file), 'utf8');
  const source = ts.createSourceFile(file, text, ts.ScriptTarget.ESNext);
  /** Maps each exported name to whether it is a type. */
  const exported = new Map();
  /**
   * The imports: `{ path, name }`, where `*` stands for all names. `as` is set if this file exports them again.
   */
  const taken = [];
  /** How often each name occurs in the file. */
  const names = new Map();
  /** The paths imported by `import * as …`. */
  const spaces = new Map();

  const take = ({ text: path }, name, as) => path.startsWith('.') && taken.push({ path, name, as });
  const originalName = ({ propertyName, name }) => (propertyName ?? name).text;

  function visitImport({ importClause, moduleSpecifier: from }) {
    if (importClause?.name) take(from, 'default');
    const { name, elements = [] } = importClause?.namedBindings ?? {};
    if (name) spaces.set(name.text, from);
    for (const element of elements) take(from, originalName(element));
  }

  function visitExport({ exportClause, moduleSpecifier: from }) {
    if (!exportClause) take(from, '*', '*');
    for (const element of exportClause?.elements ?? []) {
      exported.set(element.name.text, false);
      if (from) take(from, originalName(element), element.name.text);
    }
  }

  function visit(node) {
    const space = spaces.get((node.expression ?? node.left)?.text);
    if (space && ts.isPropertyAccessExpression(node)) return take(space, node.name.text);
    if (space && ts.isQualifiedName(node)) return take(space, node.right.text);
    if (ts.isIdentifier(node)) {
      if (spaces.has(node.text)) take(spaces.get(node.text), '*');
      names.set(node.text, (names.get(node.text) ?? 0) + 1);
    }
    const path = loadedPath(node);
    if (path) take(path, '*');
    ts.forEachChild(node, visit);
  }

  for (const statement of source.statements) {
    if (ts.isImportDeclaration(statement)) visitImport(statement);
    else if (ts.isExportDeclaration(statement)) visitExport(statement);
    else {
      const has = (kind) => statement.modifiers?.some((modifier) => modifier.kind === kind);
      const isType = ts.isInterfaceDeclaration(statement) || ts.isTypeAliasDeclaration(statement);
      if (has(ts.SyntaxKind.DefaultKeyword)) exported.set('default', false);
      else if (has(ts.SyntaxKind.ExportKeyword))
        for (const name of declared(statement)) exported.set(name, isType);
      visit(statement);
    }
  }
  return { file, exported, taken, names };
}

function readModules() {
  const modules = new Map(sources().map((file) => [file, readModule(file)]));
  /**
   * Returns the files that an import path means. There are two if phone and browser have different versions.
   */
  const find = (from, path) =>
    ENDINGS.map((ending) => join(dirname(from), path) + ending).filter((file) => modules.has(file));
  return { modules, find };
}

module.exports = { readModules };
