import { log } from '@/platform/log';
import { builtInPack } from './builtInPack';
import { completeLanguages, type LocaleTag, packOf } from './locales';
import { keptPack } from './packs/keptPacks';
import { textTable } from './table';

/** Of several calls the last one counts, whichever language arrives first. */
let latest = { locale: textTable.getState().locale };

/** Puts the texts of a language on screen. */
export async function loadTexts(locale: LocaleTag): Promise<void> {
  const turn = { locale };
  latest = turn;
  const language = packOf(locale);
  const layers = await Promise.all([
    completeLanguages.has(language) ? {} : builtInPack('en'),
    builtInPack(language),
    keptPack(locale),
  ]);
  if (turn !== latest) return;
  if (typeof document !== 'undefined') {
    document.documentElement.lang = locale;
    document.documentElement.dir = locale === 'fa-IR' ? 'rtl' : 'ltr';
  }
  textTable.setState({ locale, messages: Object.assign({}, ...layers) }, true);
  log.debug(`loading Translations (${locale})...finished`);
}

/** For newer texts of a language, unless the user has gone on to another one. */
export async function refreshTexts(locale: LocaleTag): Promise<void> {
  if (latest.locale === locale) await loadTexts(locale);
}
