import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import type { Plugin, Rolldown } from 'vite';
import { FRAMED_PAGES } from '../../platform/webPage/framedPages.ts';
import { textPackOf } from '../../texts/build/textPacks.ts';

/**
 * Maximum size in bytes. Larger files, such as the WebAssembly code that reads QR codes, are of
 * little use without a network.
 */
const MAX_FILE_SIZE = 150_000;

type BuiltFile = Rolldown.OutputBundle[string];

/** Returns the language of a file that is only needed for one: its texts or its font. */
function languageOf(file: BuiltFile) {
  if (file.type === 'chunk') return textPackOf(file.facadeModuleId)?.language;
  return file.fileName.includes('khmer') ? 'km' : undefined;
}

/** Returns whether the app needs the file without a network, in any language. */
function isNeededOffline(file: BuiltFile): boolean {
  if (!file.fileName.startsWith('assets/') || file.fileName.endsWith('.map')) return false;
  if (file.type === 'chunk' && file.isEntry) return true;
  return Buffer.byteLength(file.type === 'chunk' ? file.code : file.source) < MAX_FILE_SIZE;
}

/**
 * Returns the files that a phone caches: those of the app, and the texts by language. A phone only
 * caches the texts of its own language, regardless of their size.
 */
export function offlineFiles(bundle: Rolldown.OutputBundle) {
  const files: string[] = [];
  const texts: Record<string, string[]> = {};
  for (const file of Object.values(bundle)) {
    const language = languageOf(file);
    const path = `/${file.fileName}`;
    if (language) texts[language] = [...(texts[language] ?? []), path].sort();
    else if (isNeededOffline(file)) files.push(path);
  }
  return { files: files.sort(), texts };
}

/** Writes the service worker, which contains the list of this build's files. */
export const offlineAppPlugin = (): Plugin => ({
  name: 'offline-app',
  apply: 'build',
  enforce: 'post',
  generateBundle(_, bundle) {
    const { files, texts } = offlineFiles(bundle);
    const content = JSON.stringify([files, texts]);
    const build = createHash('sha256').update(content).digest('hex').slice(0, 12);
    const worker = readFileSync(new URL('./serviceWorker.js', import.meta.url), 'utf8');
    this.emitFile({
      type: 'asset',
      fileName: 'serviceWorker.js',
      source: worker
        .replace('__BUILD__', build)
        .replace("'__FILES__'", JSON.stringify(['/', ...FRAMED_PAGES, ...files]))
        .replace("'__TEXTS__'", JSON.stringify(texts)),
    });
  },
});
