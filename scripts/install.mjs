import { execSync } from 'node:child_process';
import { readFileSync } from 'node:fs';

const packagesOf = (file) => {
  try {
    return JSON.parse(readFileSync(file, 'utf8')).packages;
  } catch {
    return {};
  }
};

const LIBC = process.report.getReport().header.glibcVersionRuntime ? 'glibc' : 'musl';

/** Programs for one system are optional, and a Node.js that is too old for them installs none. */
const isForHere = ({ optional, os, cpu, libc }) =>
  (os?.includes(process.platform) ?? !optional) &&
  (cpu?.includes(process.arch) ?? true) &&
  (libc?.includes(LIBC) ?? true);

/** npm keeps a record of what it has installed; packages for other systems are left out of it. */
function isInstalled() {
  const installed = packagesOf('node_modules/.package-lock.json');
  return Object.entries(packagesOf('package-lock.json')).every(
    ([path, wanted]) =>
      path === '' || !isForHere(wanted) || installed[path]?.version === wanted.version,
  );
}

function endWhenTooOld() {
  const { node } = process.versions;
  const [major, minor] = node.split('.').map(Number);
  if (major > 22 || (major === 22 && minor >= 12) || (major === 20 && minor >= 19)) return;
  console.error(`Tembix needs Node.js 22.12 or newer, or 20.19 or later 20.x. This is ${node}.`);
  process.exit(1);
}

/** Installs the packages when some are missing or of another version than the lock file says. */
export function ensurePackages() {
  endWhenTooOld();
  if (isInstalled()) return;
  console.log('Installing packages …');
  try {
    execSync('npm ci --no-audit --no-fund --loglevel=error', { stdio: 'inherit' });
  } catch {
    // npm has said why.
    process.exit(1);
  }
}
