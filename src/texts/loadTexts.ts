import { askOnce } from '@/lib/askOnce';
import { log } from '@/platform/log';
import { builtInPack, firstPack, type Texts } from './builtInPack';
import { isRightToLeft, type LocaleTag, packOf } from './locales';
import { keptPack } from './packs/keptPacks';
import { textTable } from './table';

/** Until a page asks for the others, the texts of the first screen are enough. */
let loadPack = firstPack;

let latest = { locale: textTable.getState().locale, shown: Promise.resolve() };

async function readTexts(locale: LocaleTag): Promise<Texts> {
  const language = packOf(locale);
  const [own, published] = await Promise.all([loadPack(language), keptPack(locale)]);
  return { ...own, ...published };
}

function show(locale: LocaleTag, messages: Texts) {
  if (typeof document !== 'undefined') {
    document.documentElement.lang = locale;
    document.documentElement.dir = isRightToLeft(locale) ? 'rtl' : 'ltr';
  }
  textTable.setState({ locale, messages }, true);
  log.debug(`loading Translations (${locale})...finished`);
}

/**
 * Puts the texts of a language on screen. Of several calls the last one counts, whichever language
 * arrives first; the others end with it.
 */
export function loadTexts(locale: LocaleTag): Promise<void> {
  const shown: Promise<void> = readTexts(locale).then((texts) =>
    latest.shown === shown ? show(locale, texts) : latest.shown,
  );
  latest = { locale, shown };
  // The language on screen stays, and newer texts of it count.
  shown.catch(() => {
    if (latest.shown === shown) latest = { locale: textTable.getState().locale, shown };
  });
  return shown;
}

/** What opens after the first screen waits for this. */
export const loadAllTexts = askOnce(() => {
  loadPack = builtInPack;
  return loadTexts(latest.locale);
});

/** For newer texts of a language, unless the user has gone on to another one. */
export async function refreshTexts(locale: LocaleTag): Promise<void> {
  if (latest.locale === locale) await loadTexts(locale);
}
