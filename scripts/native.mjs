import { existsSync, readFileSync } from 'node:fs';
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
    next: 'Open the folder "android" in Android Studio, or: npx cap run android',
  },
  ios: { prepare: prepareIos, next: 'On a Mac: npx cap open ios' },
};

chdir(fileURLToPath(new URL('..', import.meta.url)));
const platform = process.argv[2];
const shell = SHELLS[platform];
if (!shell) {
  console.error('Which phone? npm run native:android or npm run native:ios');
  process.exit(1);
}

ensurePackages();
const steps = [
  [
    'node_modules/vite/bin/vite.js',
    ['build', '--logLevel', 'warn', '--outDir', webDir, '--emptyOutDir', '--sourcemap', 'false'],
  ],
  ['node_modules/@capacitor/cli/bin/capacitor', [existsSync(platform) ? 'sync' : 'add', platform]],
];
for (const [file, args] of steps) {
  const code = await run(file, args, { FOR_SHELL: 'yes' });
  if (code !== 0) process.exit(code);
}
shell.prepare(JSON.parse(readFileSync('package.json', 'utf8')).version);
console.log(`\nThe ${platform} project is ready. ${shell.next}`);
