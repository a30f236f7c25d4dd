import { chdir } from 'node:process';
import { fileURLToPath } from 'node:url';
import { ensureFreePort } from './ensureFreePort.mjs';
import { ensurePackages } from './install.mjs';
import { run } from './run.mjs';

chdir(fileURLToPath(new URL('..', import.meta.url)));
await ensureFreePort();
ensurePackages();
console.log('Building the app …');
const exitCode = await run('node_modules/vite/bin/vite.js', [
  'build',
  '--mode',
  'sandbox',
  '--logLevel',
  'warn',
]);
if (exitCode !== 0) process.exit(exitCode);
process.exit(await run('node_modules/tsx/dist/cli.mjs', ['sandbox/main.ts']));
