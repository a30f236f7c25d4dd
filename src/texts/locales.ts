/** The languages that the app can be shown in, in the order of the language list. */
export const supportedLocales = [
  { tag: 'en-US', name: 'English' },
  { tag: 'zh-Hans-CN', name: '简体中文' },
  { tag: 'zh-Hant-HK', name: '繁體中文' },
  { tag: 'vi-VN', name: 'Tiếng Việt' },
  { tag: 'id-ID', name: 'Bahasa Indonesia' },
  { tag: 'es-ES', name: 'Español' },
  { tag: 'de-DE', name: 'Deutsche' },
  { tag: 'it-IT', name: 'Italiano' },
  { tag: 'km-KH', name: 'ខ្មែរ (កម្ពុជា)' },
  { tag: 'ru-RU', name: 'Русский' },
  { tag: 'fa-IR', name: 'فارسی' },
] as const;

export type LocaleTag = (typeof supportedLocales)[number]['tag'];

/** Tells 繁體 from 简体 even where a device names only the region, as in zh-TW. */
function languageAndScript(tag: string): string | null {
  try {
    const { language, script } = new Intl.Locale(tag.replaceAll('_', '-')).maximize();
    return `${language}-${script}`;
  } catch {
    return null;
  }
}

/** The language of the app that a tag such as `zh_TW`, `de-AT` or `en` stands for. */
export function findLocale(tag: string): LocaleTag | null {
  const kind = languageAndScript(tag);
  return supportedLocales.find((locale) => languageAndScript(locale.tag) === kind)?.tag ?? null;
}

/** The first of the wanted languages that the app speaks, else English. */
export function resolveLocale(wanted: readonly string[]): LocaleTag {
  return wanted.map(findLocale).find((locale) => locale !== null) ?? 'en-US';
}

/** The name of a language's text files; the two scripts of Chinese have files of their own. */
export function packOf(tag: LocaleTag): string {
  return tag === 'zh-Hant-HK' ? 'zh-Hant' : new Intl.Locale(tag).language;
}

/** These have every text; in the others English stands in for what they lack. */
export const completeLanguages: ReadonlySet<string> = new Set(['zh', 'zh-Hant', 'en']);
