import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import type { Plugin, Rolldown } from 'vite';
import { FRAMED_PAGES } from '../../platform/webPage/framedPages.ts';
import { textPackOf } from '../../texts/build/textPacks.ts';

/** Pictures that play and readers of codes are large, and of little use without a network. */
const LARGEST = 150_000;

type BuiltFile = Rolldown.OutputBundle[string];

/** The language that a file is for, if for one alone: its texts, or its letters. */
function languageOf(file: BuiltFile) {
  if (file.type === 'chunk') return textPackOf(file.facadeModuleId)?.language;
  return file.fileName.includes('khmer') ? 'km' : undefined;
}

/** Whether the app needs the file without a network, in whichever language. */
function isKept(file: BuiltFile): boolean {
  if (!file.fileName.startsWith('assets/') || file.fileName.endsWith('.map')) return false;
  if (file.type === 'chunk' && file.isEntry) return true;
  return Buffer.byteLength(file.type === 'chunk' ? file.code : file.source) < LARGEST;
}

/** What a phone keeps: the app itself, and the texts of its own language, however large they grow. */
export function offlineFiles(bundle: Rolldown.OutputBundle) {
  const files: string[] = [];
  const texts: Record<string, string[]> = {};
  for (const file of Object.values(bundle)) {
    const language = languageOf(file);
    const path = `/${file.fileName}`;
    if (language) texts[language] = [...(texts[language] ?? []), path].sort();
    else if (isKept(file)) files.push(path);
  }
  return { files: files.sort(), texts };
}

/** Writes the service worker with the list of what this build consists of. */
export const offlineApp = (): Plugin => ({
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
