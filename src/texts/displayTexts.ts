import { cacheFirstResult } from '@/lib/cacheFirstResult';
import { log } from '@/platform/log';
import { firstPageTexts, loadBuiltInTexts, type Texts } from './loadBuiltInTexts';
import { isRightToLeft, type LocaleTag, textPackNameOf } from './locales';
import { loadStoredPack } from './packs/storedPacks';
import { textTable } from './textTable';

/** Only the texts of the first page are loaded until another page needs the rest. */
let loadPack = firstPageTexts;

let latest = { locale: textTable.getState().locale, displayed: Promise.resolve() };

async function readTexts(locale: LocaleTag): Promise<Texts> {
  const language = textPackNameOf(locale);
  const [builtIn, published] = await Promise.all([loadPack(language), loadStoredPack(locale)]);
  return { ...builtIn, ...published };
}

function applyTexts(locale: LocaleTag, messages: Texts) {
  if (typeof document !== 'undefined') {
    document.documentElement.lang = locale;
    document.documentElement.dir = isRightToLeft(locale) ? 'rtl' : 'ltr';
  }
  textTable.setState({ locale, messages }, true);
  log.debug(`loading Translations (${locale})...finished`);
}

/**
 * Loads and displays the texts of a language. If it is called several times, the last call wins,
 * whichever language arrives first; earlier calls resolve together with it.
 */
export function displayTexts(locale: LocaleTag): Promise<void> {
  const displayed: Promise<void> = readTexts(locale).then((texts) =>
    latest.displayed === displayed ? applyTexts(locale, texts) : latest.displayed,
  );
  latest = { locale, displayed };
  // The displayed language stays, and can still receive newer texts.
  displayed.catch(() => {
    if (latest.displayed === displayed) latest = { locale: textTable.getState().locale, displayed };
  });
  return displayed;
}

/** Loads the texts of all pages. Whatever opens after the first page waits for this. */
export const loadAllTexts = cacheFirstResult(() => {
  loadPack = loadBuiltInTexts;
  return displayTexts(latest.locale);
});

/** Displays newer texts of a language, unless the user has chosen another one in the meantime. */
export async function refreshTexts(locale: LocaleTag): Promise<void> {
  if (latest.locale === locale) await displayTexts(locale);
}
