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

/**
 * Returns whether this machine needs the package. This includes optional packages that are made for
 * its system, which npm skips without an error if Node.js is too old.
 */
const isForThisMachine = ({ optional, os, cpu, libc }) =>
  (os?.includes(process.platform) ?? !optional) &&
  (cpu?.includes(process.arch) ?? true) &&
  (libc?.includes(LIBC) ?? true);

function isInstalled() {
  // npm lists the installed packages in this file, without those for other systems.
  const installed = packagesOf('node_modules/.package-lock.json');
  return Object.entries(packagesOf('package-lock.json')).every(
    ([path, expected]) =>
      path === '' || !isForThisMachine(expected) || installed[path]?.version === expected.version,
  );
}

function exitIfNodeIsTooOld() {
  const { node } = process.versions;
  const [major, minor] = node.split('.').map(Number);
  if (major > 22 || (major === 22 && minor >= 12) || (major === 20 && minor >= 19)) return;
  console.error(`Tembix needs Node.js 22.12 or newer, or 20.19 or later 20.x. This is ${node}.`);
  process.exit(1);
}

/**
 * Installs the packages if one is missing, or has another version than in the lock file. Ends the
 * process if Node.js is too old.
 */
export function ensurePackages() {
  exitIfNodeIsTooOld();
  if (isInstalled()) return;
  console.log('Installing packages …');
  try {
    execSync('npm ci --no-audit --no-fund --loglevel=error', { stdio: 'inherit' });
  } catch {
    // npm has already shown the error.
    process.exit(1);
  }
}
