import { mkdtempSync, readFileSync } from 'node:fs';
import { availableParallelism, tmpdir, totalmem } from 'node:os';
import { join } from 'node:path';
import { chdir } from 'node:process';
import { fileURLToPath } from 'node:url';
import { ensureChromium } from './chromium.mjs';
import { ensurePackages } from './install.mjs';
import { run } from './run.mjs';

chdir(fileURLToPath(new URL('..', import.meta.url)));
ensurePackages();
await ensureChromium();

/**
 * Number of test files that run in parallel. Most start a browser and an exchange, which keep one
 * processor busy and need up to 1.5 GB; one processor stays free for the shared work. With more
 * workers, browsers respond to taps too late, and the run doesn't get faster.
 */
const workers = Math.max(1, Math.min(availableParallelism() - 1, Math.floor(totalmem() / 1.5e9)));

const vitest = (...args) => [
  'node_modules/vitest/vitest.mjs',
  ['run', `--maxWorkers=${workers}`, ...args],
];
const paths = process.argv.slice(2);

const steps = [
  ['Type check', 'node_modules/typescript/bin/tsc', ['--noEmit']],
  ['Lint', 'node_modules/@biomejs/biome/bin/biome', ['check', '--error-on-warnings', '.']],
  // In sequence, not in parallel: browsers that compete for the processors would time out.
  ...(paths.length > 0
    ? [['Tests', ...vitest(...paths)]]
    : [
        ['Unit tests', ...vitest('--project', 'unit')],
        ['Component tests', ...vitest('--project', 'components')],
        [
          'End-to-end tests',
          ...vitest('--project', 'journeys', '--project', 'sparse', '--project', 'shell'),
        ],
      ]),
];

/** Failed browser tests run once more. Those that pass then are listed in this file. */
const RETRIED = join(mkdtempSync(join(tmpdir(), 'tembix-tests-')), 'retried');

function printRetriedTests() {
  try {
    console.log(`\nFlaky tests, which passed only on a retry:\n${readFileSync(RETRIED, 'utf8')}`);
  } catch {
    // The file doesn't exist, as no test had to be repeated.
  }
}

let code = 0;
for (const [name, file, args] of steps) {
  console.log(`\n${name}`);
  code = await run(file, args, { RETRIED });
  if (code !== 0) break;
}
printRetriedTests();
process.exit(code);
