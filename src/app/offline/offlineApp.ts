import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import type { Plugin } from 'vite';

/** Pictures that play and readers of codes are large, and of little use without a network. */
const LARGEST = 150_000;

const sizeOf = (content: string | Uint8Array) => Buffer.byteLength(content);

/** Writes the service worker with the list of what this build consists of. */
export const offlineApp = (): Plugin => ({
  name: 'offline-app',
  apply: 'build',
  enforce: 'post',
  generateBundle(_, bundle) {
    const files = Object.values(bundle)
      .filter((file) => file.fileName.startsWith('assets/') && !file.fileName.endsWith('.map'))
      .filter((file) => {
        if (file.type === 'chunk' && file.isEntry) return true;
        return sizeOf(file.type === 'chunk' ? file.code : file.source) < LARGEST;
      })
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
