import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join, posix } from 'node:path';

/** Folders of `src` from top to bottom. A folder may only import from those below it. */
const LAYERS = [
  'app',
  'features',
  'views',
  'data',
  'session',
  'navigation',
  'net',
  'chartPage',
  'windowPage',
  'ui-kit',
  'texts',
  'platform',
  'lib',
];
/** Entry points of the app and of two separate pages: the pro chart and the floating window. */
const ENTRIES = ['src/main.tsx', 'src/chartPage/main.ts', 'src/windowPage/main.ts'];
const [APP_ENTRY] = ENTRIES;
const BROWSER_PACKAGES =
  /^(react|react-dom|lucide-react|lottie-web|dompurify|modern-screenshot|idb-keyval|embla-.*|(@base-ui|@tanstack|@dnd-kit|@capacitor.*)\/.*)(\/|$)/;

// Relies on the formatter, which puts each statement on a new line. An import without `type` also
// runs the module.
const IMPORT_STATEMENT = /^(?:import|export)\b(?: (type)\b)?(?:[^'";]*?\bfrom)?\s*'([^']+)'/gm;
const IMPORT_CALL = /(typeof )?\bimport\(\s*'([^']+)'/g;
const TEXT_KEY = /'([a-z][A-Za-z]*_\w+)'/g;
const EXTENSIONS = ['', '.ts', '.tsx', '/index.ts', '/index.tsx'];

const folderContents = new Map();
function namesIn(folder) {
  if (!folderContents.has(folder)) folderContents.set(folder, readdirSync(folder));
  return folderContents.get(folder);
}

/**
 * Returns whether the path is spelled as on disk. macOS and Windows ignore upper and lower case,
 * other systems don't find the file.
 */
const isListed = (root, path) =>
  path
    .split('/')
    .every((name, index, names) => namesIn(join(root, ...names.slice(0, index))).includes(name));

/** Returns the path of an imported file in the project, or the name of a package. */
function resolve(root, from, specifier) {
  const name = specifier.replace(/\?.*$/, '');
  if (!/^(\.|@\/)/.test(name)) return { package: name };
  const path = name.startsWith('@/')
    ? posix.join('src', name.slice(2))
    : posix.join(posix.dirname(from), name);
  const isFile = (end) => statSync(join(root, path + end), { throwIfNoEntry: false })?.isFile();
  const extension = EXTENSIONS.find(isFile);
  const found = path + (extension ?? '');
  return { path: found, isMissing: extension === undefined || !isListed(root, found) };
}

/** Returns the file that contains each text, by the key of the text. */
function findTextFiles(root) {
  const files = readdirSync(join(root, 'src'), { recursive: true, encoding: 'utf8' })
    .map((path) => posix.join('src', path.replaceAll('\\', '/')))
    .filter((path) => /\/texts\/(common\/)?zh\.json$/.test(path));
  const keysOf = (path) => Object.keys(JSON.parse(readFileSync(join(root, path), 'utf8')));
  return new Map(files.flatMap((path) => keysOf(path).map((key) => [key, path])));
}

function importsOf(root, path, textFiles) {
  const code = readFileSync(join(root, path), 'utf8');
  const found = (pattern, kind) =>
    [...code.matchAll(pattern)].map(([, type, name]) => ({
      ...resolve(root, path, name),
      kind: type ? 'type' : kind,
    }));
  const keys = new Set([...code.matchAll(TEXT_KEY)].map(([, key]) => key));
  const texts = [...keys]
    .filter((key) => textFiles.has(key))
    .map((key) => ({ path: textFiles.get(key), key, kind: 'text' }));
  return [...found(IMPORT_STATEMENT, 'run'), ...found(IMPORT_CALL, 'lazy'), ...texts];
}

/**
 * Returns all modules of the app and the sandbox by path, with their imports and the texts that
 * they use.
 */
export function readModules(root) {
  const textFiles = findTextFiles(root);
  const paths = ['src', 'sandbox'].flatMap((folder) =>
    readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' })
      .map((path) => posix.join(folder, path.replaceAll('\\', '/')))
      .filter((path) => /(?<!\.d)\.tsx?$/.test(path)),
  );
  return new Map(paths.sort().map((path) => [path, importsOf(root, path, textFiles)]));
}

/** Returns all modules that load with `start`; with `withLazy`, also those that may load later. */
export function modulesFrom(modules, start, { withLazy = false } = {}) {
  const reached = new Set([start]);
  for (const path of reached) {
    for (const target of modules.get(path) ?? []) {
      const isLoaded = target.kind === 'run' || (withLazy && target.kind === 'lazy');
      if (isLoaded && target.path) reached.add(target.path);
    }
  }
  return reached;
}

/** Tests, previews and test helpers may also import from folders above them. */
const isTestCode = (path) => /\.(test|preview)\.tsx?$|\/testing\//.test(path);
const layerOf = (path) => path.split('/')[1];
const featureOf = (path) => /^src\/features\/([^/]+)\//.exec(path)?.[1];

function isAbove(other, path) {
  const level = LAYERS.indexOf(layerOf(other));
  return level !== -1 && level < LAYERS.indexOf(layerOf(path));
}

function faultOf(path, target) {
  const layer = layerOf(path);
  if (target.package) {
    const isFault = layer === 'lib' && !isTestCode(path) && BROWSER_PACKAGES.test(target.package);
    return isFault ? 'src/lib must not use React or the browser' : null;
  }
  // TypeScript finds missing modules, but not missing styles and pictures.
  if (target.isMissing) return 'there is no such file';
  const feature = featureOf(target.path);
  if (feature && feature !== featureOf(path) && !/^[^/]+\/[^/]+\/[^/]+\/index\./.test(target.path))
    return `other folders may only import src/features/${feature}/index.ts`;
  if (isTestCode(path)) return null;
  if (/^(sandbox|journeys|bench)\//.test(target.path))
    return 'the app must not import from sandbox, journeys or bench';
  if (isTestCode(target.path)) return 'the app must not import test code';
  return ENTRIES.includes(target.path) || isAbove(target.path, path)
    ? `src/${layer} may only import from folders below it, see README.md`
    : null;
}

/**
 * A text of a feature may only be used in that feature. Any other text may be used in its own
 * folder and those above it.
 */
function textFaultOf(path, target) {
  const feature = featureOf(target.path);
  const isOtherFeature = feature !== undefined && feature !== featureOf(path);
  return !isTestCode(path) && (isOtherFeature || isAbove(target.path, path))
    ? `the text is in ${posix.dirname(target.path)}: move it to a folder that both may import from`
    : null;
}

const wrongImports = (modules) =>
  [...modules]
    .filter(([path]) => path.startsWith('src/'))
    .flatMap(([path, targets]) =>
      targets.flatMap((target) => {
        if (target.key) {
          const fault = textFaultOf(path, target);
          return fault ? [`${path} shows ${target.key}: ${fault}`] : [];
        }
        const fault = faultOf(path, target);
        return fault ? [`${path} imports ${target.path ?? target.package}: ${fault}`] : [];
      }),
    );

/**
 * Returns circular imports. Type imports don't count, as they don't exist at runtime; nor do lazy
 * ones, as all other modules have run by then.
 */
function circularImports(modules) {
  const found = [];
  const done = new Set();
  function follow(path, importers) {
    const start = importers.indexOf(path);
    if (start !== -1)
      found.push(`circular import: ${[...importers.slice(start), path].join(' > ')}`);
    if (done.has(path)) return;
    done.add(path);
    for (const target of modules.get(path) ?? []) {
      if (target.path && target.kind === 'run') follow(target.path, [...importers, path]);
    }
  }
  for (const path of modules.keys()) follow(path, []);
  return found;
}

function unusedScreens(modules) {
  const inUse = modulesFrom(modules, APP_ENTRY, { withLazy: true });
  return [...modules.keys()]
    .filter((path) => /\/screens\/[^/]+Screen\.tsx$/.test(path) && !inUse.has(path))
    .map((path) => `${path}: no route opens this screen`);
}

/**
 * Returns paths that differ only in upper and lower case, which macOS and Windows treat as the
 * same. Endings are ignored and folders included, as an import can mean either.
 */
function namesDifferingInCase(modules) {
  const names = [...modules.keys()].flatMap((path) =>
    [...path.matchAll(/\/|\.tsx?$/g)].map(({ index }) => path.slice(0, index)),
  );
  const nameByLowerCase = new Map(names.map((name) => [name.toLowerCase(), name]));
  return [...new Set(names)]
    .filter((name) => nameByLowerCase.get(name.toLowerCase()) !== name)
    .map(
      (name) =>
        `${name} and ${nameByLowerCase.get(name.toLowerCase())}: the names differ only in case`,
    );
}

/** Returns all violations of the import rules, one per line. */
export const findImportFaults = (modules) => [
  ...namesDifferingInCase(modules),
  ...wrongImports(modules),
  ...circularImports(modules),
  ...unusedScreens(modules),
];
