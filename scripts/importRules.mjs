import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join, posix } from 'node:path';

/** Folders of `src` from top to bottom. A folder may only import from those below it. */
const ROOMS = [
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
const [ENTRY] = ENTRIES;
const OF_THE_BROWSER =
  /^(react|react-dom|lucide-react|lottie-web|dompurify|modern-screenshot|idb-keyval|embla-.*|(@base-ui|@tanstack|@dnd-kit|@capacitor.*)\/.*)(\/|$)/;

// Relies on the formatter, which puts each statement on a new line. An import without `type` also
// runs the module.
const STATEMENT = /^(?:import|export)\b(?: (type)\b)?(?:[^'";]*?\bfrom)?\s*'([^']+)'/gm;
const CALL = /(typeof )?\bimport\(\s*'([^']+)'/g;
const TEXT_KEY = /'([a-z][A-Za-z]*_\w+)'/g;
const ENDINGS = ['', '.ts', '.tsx', '/index.ts', '/index.tsx'];

const listed = new Map();
function namesIn(folder) {
  if (!listed.has(folder)) listed.set(folder, readdirSync(folder));
  return listed.get(folder);
}

/**
 * Returns whether the path is spelled as on disk. macOS and Windows ignore upper and lower case,
 * other systems don't find the file.
 */
const isListed = (root, path) =>
  path.split('/').every((name, at, way) => namesIn(join(root, ...way.slice(0, at))).includes(name));

/** Returns the path of an imported file in the project, or the name of a package. */
function resolve(root, from, wanted) {
  const name = wanted.replace(/\?.*$/, '');
  if (!/^(\.|@\/)/.test(name)) return { package: name };
  const path = name.startsWith('@/')
    ? posix.join('src', name.slice(2))
    : posix.join(posix.dirname(from), name);
  const isFile = (end) => statSync(join(root, path + end), { throwIfNoEntry: false })?.isFile();
  const ending = ENDINGS.find(isFile);
  const found = path + (ending ?? '');
  return { path: found, isMissing: ending === undefined || !isListed(root, found) };
}

/** Returns the file that contains each text, by the key of the text. */
function readTextHomes(root) {
  const files = readdirSync(join(root, 'src'), { recursive: true, encoding: 'utf8' })
    .map((path) => posix.join('src', path.replaceAll('\\', '/')))
    .filter((path) => /\/texts\/(common\/)?zh\.json$/.test(path));
  const keysOf = (path) => Object.keys(JSON.parse(readFileSync(join(root, path), 'utf8')));
  return new Map(files.flatMap((path) => keysOf(path).map((key) => [key, path])));
}

function importsOf(root, path, textHomes) {
  const code = readFileSync(join(root, path), 'utf8');
  const found = (pattern, kind) =>
    [...code.matchAll(pattern)].map(([, type, name]) => ({
      ...resolve(root, path, name),
      kind: type ? 'type' : kind,
    }));
  const keys = new Set([...code.matchAll(TEXT_KEY)].map(([, key]) => key));
  const texts = [...keys]
    .filter((key) => textHomes.has(key))
    .map((key) => ({ path: textHomes.get(key), key, kind: 'text' }));
  return [...found(STATEMENT, 'run'), ...found(CALL, 'lazy'), ...texts];
}

/**
 * Returns all modules of the app and the sandbox by path, with their imports and the texts that
 * they use.
 */
export function readModules(root) {
  const textHomes = readTextHomes(root);
  const paths = ['src', 'sandbox'].flatMap((folder) =>
    readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' })
      .map((path) => posix.join(folder, path.replaceAll('\\', '/')))
      .filter((path) => /(?<!\.d)\.tsx?$/.test(path)),
  );
  return new Map(paths.sort().map((path) => [path, importsOf(root, path, textHomes)]));
}

/** Returns all modules that load with `start`; with `withLazy`, also those that may load later. */
export function modulesFrom(modules, start, { withLazy = false } = {}) {
  const reached = new Set([start]);
  for (const path of reached) {
    for (const target of modules.get(path) ?? []) {
      const comes = target.kind === 'run' || (withLazy && target.kind === 'lazy');
      if (comes && target.path) reached.add(target.path);
    }
  }
  return reached;
}

/** Tests, previews and test helpers may also import from folders above them. */
const isAside = (path) => /\.(test|preview)\.tsx?$|\/testing\//.test(path);
const roomOf = (path) => path.split('/')[1];
const featureOf = (path) => /^src\/features\/([^/]+)\//.exec(path)?.[1];

function isAbove(other, path) {
  const level = ROOMS.indexOf(roomOf(other));
  return level !== -1 && level < ROOMS.indexOf(roomOf(path));
}

function faultOf(path, target) {
  const room = roomOf(path);
  if (target.package) {
    const isFault = room === 'lib' && !isAside(path) && OF_THE_BROWSER.test(target.package);
    return isFault ? 'src/lib must not use React or the browser' : null;
  }
  // TypeScript finds missing modules, but not missing styles and pictures.
  if (target.isMissing) return 'there is no such file';
  const feature = featureOf(target.path);
  if (feature && feature !== featureOf(path) && !/^[^/]+\/[^/]+\/[^/]+\/index\./.test(target.path))
    return `other folders may only import src/features/${feature}/index.ts`;
  if (isAside(path)) return null;
  if (/^(sandbox|journeys|bench)\//.test(target.path))
    return 'the app must not import from sandbox, journeys or bench';
  if (isAside(target.path)) return 'the app must not import test code';
  return ENTRIES.includes(target.path) || isAbove(target.path, path)
    ? `src/${room} may only import from folders below it, see README.md`
    : null;
}

/**
 * A text of a feature may only be used in that feature. Any other text may be used in its own
 * folder and those above it.
 */
function textFaultOf(path, target) {
  const feature = featureOf(target.path);
  const isOthers = feature !== undefined && feature !== featureOf(path);
  return !isAside(path) && (isOthers || isAbove(target.path, path))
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
function rings(modules) {
  const found = [];
  const done = new Set();
  function follow(path, way) {
    const start = way.indexOf(path);
    if (start !== -1) found.push(`circular import: ${[...way.slice(start), path].join(' > ')}`);
    if (done.has(path)) return;
    done.add(path);
    for (const target of modules.get(path) ?? []) {
      if (target.path && target.kind === 'run') follow(target.path, [...way, path]);
    }
  }
  for (const path of modules.keys()) follow(path, []);
  return found;
}

function lostScreens(modules) {
  const inUse = modulesFrom(modules, ENTRY, { withLazy: true });
  return [...modules.keys()]
    .filter((path) => /\/screens\/[^/]+Screen\.tsx$/.test(path) && !inUse.has(path))
    .map((path) => `${path}: no route opens this screen`);
}

/**
 * Returns paths that differ only in upper and lower case, which macOS and Windows treat as the
 * same. Endings are ignored and folders included, as an import can mean either.
 */
function twins(modules) {
  const names = [...modules.keys()].flatMap((path) =>
    [...path.matchAll(/\/|\.tsx?$/g)].map(({ index }) => path.slice(0, index)),
  );
  const known = new Map(names.map((name) => [name.toLowerCase(), name]));
  return [...new Set(names)]
    .filter((name) => known.get(name.toLowerCase()) !== name)
    .map((name) => `${name} and ${known.get(name.toLowerCase())}: the names differ only in case`);
}

/** Returns all violations of the import rules, one per line. */
export const wallFaults = (modules) => [
  ...twins(modules),
  ...wrongImports(modules),
  ...rings(modules),
  ...lostScreens(modules),
];
