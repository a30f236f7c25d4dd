import { chdir } from 'node:process';
import { fileURLToPath } from 'node:url';
import { ensureFreePort } from './ensureFreePort.mjs';
import { ensurePackages } from './install.mjs';
import { run } from './run.mjs';

chdir(fileURLToPath(new URL('..', import.meta.url)));
await ensureFreePort();
ensurePackages();
process.exit(
  await run('node_modules/tsx/dist/cli.mjs', [
    'watch',
    '--include',
    'sandbox/**',
    'sandbox/main.ts',
    '--dev',
  ]),
);
