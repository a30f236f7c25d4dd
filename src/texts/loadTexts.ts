import { builtInTexts } from 'virtual:texts';
import { type LocaleTag, packOf } from './locales';
import { keptPack } from './packs/keptPacks';
import { textTable } from './table';

/** These lack nothing, so that no other language has to stand in. */
const COMPLETE_PACKS = new Set(['zh', 'zh-Hant', 'en']);

export const builtInPack = async (pack: string) => (await builtInTexts[pack]?.())?.default ?? {};

async function messagesOf(locale: LocaleTag) {
  const pack = packOf(locale);
  const layers = await Promise.all([
    COMPLETE_PACKS.has(pack) ? {} : builtInPack('en'),
    builtInPack(pack),
    keptPack(locale),
  ]);
  return Object.assign({}, ...layers);
}

let latest: symbol;

/** Puts the texts of a language on screen; of several calls the last one counts. */
export async function loadTexts(locale: LocaleTag): Promise<void> {
  const turn = Symbol(locale);
  latest = turn;
  const messages = await messagesOf(locale);
  if (turn !== latest) return;
  if (typeof document !== 'undefined') {
    document.documentElement.lang = locale;
    document.documentElement.dir = locale === 'fa-IR' ? 'rtl' : 'ltr';
  }
  textTable.setState({ locale, messages }, true);
}
