import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

export interface TextFile {
  path: string;
  language: string;
  texts: Readonly<Record<string, string>>;
}

const TEXT_FILE =
  /(?:^|\/)texts\/(?:(?:common|translations)\/)?([a-z]{2}(?:-[A-Z][a-z]{3})?)\.json$/;

export const isTextFile = (path: string) => TEXT_FILE.test(path.replaceAll('\\', '/'));

/**
 * Reads every `texts/<language>.json` below the folder. Chinese and English texts are stored with
 * their features; every other language has one file, `texts/translations/<language>.json`.
 */
export function readTextFiles(folder: string): TextFile[] {
  const files: TextFile[] = [];
  for (const path of readdirSync(folder, { recursive: true, encoding: 'utf8' }).sort()) {
    const language = TEXT_FILE.exec(path.replaceAll('\\', '/'))?.[1];
    if (!language) continue;
    files.push({ path, language, texts: JSON.parse(readFileSync(join(folder, path), 'utf8')) });
  }
  return files;
}

/**
 * Folders with the texts of the first page, and of errors on it. Texts that several features use on
 * their own pages belong in `views/texts`.
 */
const FIRST_PAGE_FOLDERS =
  /^((app|features\/home|navigation|session|ui-kit|views\/markets)\/)?texts\//;

/**
 * Returns the keys of the texts that start-up waits for. All other texts are loaded later, so their
 * size matters less.
 */
export const firstPageKeys = (files: readonly TextFile[]): ReadonlySet<string> =>
  new Set(
    files
      .filter(
        ({ path, language }) =>
          language === 'zh' && FIRST_PAGE_FOLDERS.test(path.replaceAll('\\', '/')),
      )
      .flatMap(({ texts }) => Object.keys(texts)),
  );

export const joinTexts = (files: readonly TextFile[], language: string): Record<string, string> =>
  Object.assign(
    {},
    ...files.filter((file) => file.language === language).map(({ texts }) => texts),
  );
