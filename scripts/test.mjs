import { chdir } from 'node:process';
import { fileURLToPath } from 'node:url';
import { ensureChromium } from './chromium.mjs';
import { ensurePackages } from './install.mjs';
import { run } from './run.mjs';

chdir(fileURLToPath(new URL('..', import.meta.url)));
ensurePackages();
ensureChromium();

const steps = [
  ['Types', 'node_modules/typescript/bin/tsc', ['--noEmit']],
  [
    'Lint and import rules',
    'node_modules/@biomejs/biome/bin/biome',
    ['check', '--error-on-warnings', '.'],
  ],
  ['Tests', 'node_modules/vitest/vitest.mjs', ['run', ...process.argv.slice(2)]],
];
for (const [name, file, args] of steps) {
  console.log(`\n${name}`);
  const code = await run(file, args);
  if (code !== 0) process.exit(code);
}
