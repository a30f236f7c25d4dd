/**
 * Languages of the app, in the order of the language list. `firstWeekday` is 0 for Sunday, 1 for
 * Monday, 6 for Saturday.
 */
export const supportedLocales = [
  { tag: 'en-US', name: 'English', isRightToLeft: false, firstWeekday: 0 },
  { tag: 'zh-Hans-CN', name: '简体中文', isRightToLeft: false, firstWeekday: 0 },
  { tag: 'zh-Hant-HK', name: '繁體中文', isRightToLeft: false, firstWeekday: 0 },
  { tag: 'vi-VN', name: 'Tiếng Việt', isRightToLeft: false, firstWeekday: 1 },
  { tag: 'id-ID', name: 'Bahasa Indonesia', isRightToLeft: false, firstWeekday: 0 },
  { tag: 'es-ES', name: 'Español', isRightToLeft: false, firstWeekday: 1 },
  { tag: 'de-DE', name: 'Deutsche', isRightToLeft: false, firstWeekday: 1 },
  { tag: 'it-IT', name: 'Italiano', isRightToLeft: false, firstWeekday: 1 },
  { tag: 'km-KH', name: 'ខ្មែរ (កម្ពុជា)', isRightToLeft: false, firstWeekday: 0 },
  { tag: 'ru-RU', name: 'Русский', isRightToLeft: false, firstWeekday: 1 },
  { tag: 'fa-IR', name: 'فارسی', isRightToLeft: true, firstWeekday: 6 },
] as const;

export type LocaleTag = (typeof supportedLocales)[number]['tag'];

const localeOf = (tag: LocaleTag) => supportedLocales.find((locale) => locale.tag === tag);

export const isRightToLeft = (tag: LocaleTag): boolean => localeOf(tag)?.isRightToLeft ?? false;

export const firstWeekdayOf = (tag: LocaleTag): number => localeOf(tag)?.firstWeekday ?? 0;

/** Other language codes that some devices still use. */
const LANGUAGE_ALIASES: Readonly<Record<string, string>> = { in: 'id', cmn: 'zh' };

/**
 * Returns the app's language for a tag such as `zh_TW`, `de-AT` or `en`, or null if there is none.
 * Doesn't use `Intl`, which takes 0.1 seconds to initialise on a slow phone, before anything is
 * displayed.
 */
export function findLocale(tag: string): LocaleTag | null {
  const [name = '', ...details] = tag.toLowerCase().split(/[-_]/);
  const language = LANGUAGE_ALIASES[name] ?? name;
  if (language === 'zh') return isTraditional(details) ? 'zh-Hant-HK' : 'zh-Hans-CN';
  return supportedLocales.find((locale) => languageOf(locale.tag) === language)?.tag ?? null;
}

/**
 * Returns the exchange's name for a language, such as `zh-CN` or `en-US`. For traditional Chinese
 * the exchange uses the code of Greek.
 */
export const toExchangeLocale = (tag: LocaleTag): string =>
  tag === 'zh-Hant-HK' ? 'el-GR' : tag.replace('Hans-', '');

/** Some devices give only the region, as in `zh-TW`. */
const isTraditional = (details: readonly string[]) =>
  details.includes('hant') ||
  (!details.includes('hans') && details.some((region) => ['tw', 'hk', 'mo'].includes(region)));

const languageOf = (tag: LocaleTag) => tag.slice(0, 2);

/** Returns the first preferred language that the app supports, or else English. */
export function resolveLocale(preferredTags: readonly string[]): LocaleTag {
  return preferredTags.map(findLocale).find((locale) => locale !== null) ?? 'en-US';
}

/** Returns the name of a language's text files. Traditional Chinese has its own. */
export function textPackNameOf(tag: LocaleTag): string {
  return tag === 'zh-Hant-HK' ? 'zh-Hant' : languageOf(tag);
}
