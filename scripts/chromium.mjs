import { execFileSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

/**
 * Preferred, as it has no windows. For each page of a test, the others open a window and load pages
 * of their own in it.
 */
const HEADLESS_SHELL = 'chromium-headless-shell';
const NAMES = [
  HEADLESS_SHELL,
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
];
const PATHS = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
  'C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe',
];

function isExecutable(path) {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

/** Returns the path of the browser for the tests: `CHROMIUM_PATH`, or the first browser found. */
export function findChromium() {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH;
  const folders = (process.env.PATH ?? '').split(delimiter);
  const candidates = [
    ...NAMES.flatMap((name) => folders.map((folder) => join(folder, name))),
    ...PATHS,
  ];
  return candidates.find(isExecutable);
}

/**
 * Returns the options with which Playwright's `launch` starts an installed browser, or null if
 * there is none. Playwright's own browser needs no path.
 */
async function launchOptions() {
  const executablePath = findChromium();
  if (executablePath) return { executablePath };
  const { chromium } = await import('playwright-core');
  try {
    // The browser can be installed without the system libraries that it needs.
    await (await chromium.launch()).close();
    return {};
  } catch {
    return null;
  }
}

/** Ignores errors: afterwards, the caller checks whether a browser starts. */
function install(installer, ...args) {
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  try {
    execFileSync(installer, args, { stdio: 'ignore', env });
  } catch {}
}

/**
 * Finds a browser, or installs one: Debian's package when run as root, otherwise Playwright's
 * download.
 */
export async function ensureChromium() {
  const found = await launchOptions();
  if (found) return found;
  console.log('Installing Chromium …');
  const isRoot = process.getuid?.() === 0;
  if (isRoot) {
    install('apt-get', 'update');
    install(
      'apt-get',
      'install',
      '-y',
      '--no-install-recommends',
      HEADLESS_SHELL,
      'fonts-noto-cjk',
    );
  }
  if (!findChromium()) {
    const playwright = join(import.meta.dirname, '../node_modules/playwright-core/cli.js');
    if (isRoot) install(process.execPath, playwright, 'install-deps', HEADLESS_SHELL);
    install(process.execPath, playwright, 'install', HEADLESS_SHELL);
  }
  const installed = await launchOptions();
  if (installed) return installed;
  console.error(
    'Chromium could not be installed. Install Chromium or Chrome, or set CHROMIUM_PATH to its executable.',
  );
  process.exit(1);
}
