import { chdir } from 'node:process';
import { fileURLToPath } from 'node:url';
import { ensurePackages } from './install.mjs';
import { run } from './run.mjs';

chdir(fileURLToPath(new URL('..', import.meta.url)));
ensurePackages();
process.exit(
  await run('node_modules/tsx/dist/cli.mjs', ['bench/run.ts', ...process.argv.slice(2)]),
);
