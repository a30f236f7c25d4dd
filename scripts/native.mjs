import { existsSync, readFileSync, renameSync } from 'node:fs';
import { chdir } from 'node:process';
import { fileURLToPath } from 'node:url';
import { webDir } from '../capacitor.config.js';
import { ensurePackages } from './install.mjs';
import { prepareAndroid } from './native/android.mjs';
import { prepareIos } from './native/ios.mjs';
import { run } from './run.mjs';

const SHELLS = {
  android: {
    prepare: prepareAndroid,
    next: 'Open the folder "android" in Android Studio, or run: npx cap run android',
  },
  ios: { prepare: prepareIos, next: 'On a Mac, run: npx cap open ios' },
};

/** Renames the previous project, which may contain manual changes, as a new one is generated. */
function renamePreviousProject(project) {
  if (!existsSync(project)) return;
  const newName = `${project}.${new Date().toISOString().slice(0, 19).replaceAll(':', '-')}`;
  renameSync(project, newName);
  console.log(`Moved the previous ${project} project to "${newName}".`);
}

chdir(fileURLToPath(new URL('..', import.meta.url)));
const platform = process.argv[2];
const shell = SHELLS[platform];
if (!shell) {
  console.error('Usage: npm run native:android or npm run native:ios');
  process.exit(1);
}

const { node } = process.versions;
if (Number.parseInt(node, 10) < 22) {
  console.error(`The phone projects need Node.js 22.12 or newer. This is ${node}.`);
  process.exit(1);
}

ensurePackages();
async function runOrExit(file, args) {
  const code = await run(file, args, { FOR_SHELL: 'yes' });
  if (code !== 0) process.exit(code);
}
const build = ['build', '--logLevel', 'warn', '--outDir', webDir, '--emptyOutDir'];
await runOrExit('node_modules/vite/bin/vite.js', [...build, '--sourcemap', 'false']);
renamePreviousProject(platform);
await runOrExit('node_modules/@capacitor/cli/bin/capacitor', ['add', platform]);
shell.prepare(JSON.parse(readFileSync('package.json', 'utf8')).version);
console.log(`\nThe ${platform} project is ready. ${shell.next}`);
