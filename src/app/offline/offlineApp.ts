import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import type { Plugin, Rolldown } from 'vite';

/** Pictures that play and readers of codes are large, and of little use without a network. */
const LARGEST = 150_000;

type BuiltFile = Rolldown.OutputBundle[string];

const isText = (file: BuiltFile) =>
  file.type === 'chunk' && file.moduleIds.some((id) => id.startsWith('\0virtual:texts/'));

/** Whether the app needs the file without a network: itself and its texts, however large they grow. */
export function isKept(file: BuiltFile): boolean {
  if (!file.fileName.startsWith('assets/') || file.fileName.endsWith('.map')) return false;
  if (file.type === 'chunk' && (file.isEntry || isText(file))) return true;
  return Buffer.byteLength(file.type === 'chunk' ? file.code : file.source) < LARGEST;
}

/** Writes the service worker with the list of what this build consists of. */
export const offlineApp = (): Plugin => ({
  name: 'offline-app',
  apply: 'build',
  enforce: 'post',
  generateBundle(_, bundle) {
    const files = Object.values(bundle)
      .filter(isKept)
      .map((file) => `/${file.fileName}`)
      .sort();
    const build = createHash('sha256').update(files.join()).digest('hex').slice(0, 12);
    const worker = readFileSync(new URL('./serviceWorker.js', import.meta.url), 'utf8');
    this.emitFile({
      type: 'asset',
      fileName: 'serviceWorker.js',
      source: worker
        .replace('__BUILD__', build)
        .replace("'__FILES__'", JSON.stringify(['/', ...files])),
    });
  },
});
