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
 * So many test files run at a time. Most have a browser of their own, which with the exchange that
 * answers it keeps one processor busy and takes up to 1.5 GB; one processor is left for what all of
 * them wait for. With more, browsers miss the time that the app gives a tap, and nothing ends sooner.
 */
const workers = Math.max(1, Math.min(availableParallelism() - 1, Math.floor(totalmem() / 1.5e9)));

const vitest = (...args) => [
  'node_modules/vitest/vitest.mjs',
  ['run', `--maxWorkers=${workers}`, ...args],
];
const only = process.argv.slice(2);

const steps = [
  ['Type check', 'node_modules/typescript/bin/tsc', ['--noEmit']],
  ['Lint', 'node_modules/@biomejs/biome/bin/biome', ['check', '--error-on-warnings', '.']],
  // One after the other: browsers that compete for the processors miss their time.
  ...(only.length > 0
    ? [['Tests', ...vitest(...only)]]
    : [
        ['Unit tests', ...vitest('--project', 'unit')],
        ['Component tests', ...vitest('--project', 'components')],
        [
          'End-to-end tests',
          ...vitest('--project', 'journeys', '--project', 'sparse', '--project', 'shell'),
        ],
      ]),
];

/** Browser tests that fail are tried once more, and name themselves here if they pass then. */
const RETRIED = join(mkdtempSync(join(tmpdir(), 'tembix-tests-')), 'retried');

function tellRetried() {
  try {
    console.log(`\nFlaky tests, which passed only on a retry:\n${readFileSync(RETRIED, 'utf8')}`);
  } catch {
    // None has.
  }
}

let code = 0;
for (const [name, file, args] of steps) {
  console.log(`\n${name}`);
  code = await run(file, args, { RETRIED });
  if (code !== 0) break;
}
tellRetried();
process.exit(code);
