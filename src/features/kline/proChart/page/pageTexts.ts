import type { ChartTexts } from '@/chartPage/protocol';
import type { TextTable } from '@/texts';

const LANGUAGES = new Set([
  ...['en', 'ja', 'ko', 'ru', 'es', 'fr', 'de', 'it', 'pt', 'vi', 'th', 'id', 'tr', 'km', 'fa'],
]);

/** A language by the names that chart pages know; those that they don't speak are English. */
export function pageLanguage(tag: string): string {
  const { language, region = '' } = new Intl.Locale(tag);
  if (language === 'zh') return ['TW', 'HK'].includes(region) ? 'zh_TW' : 'zh';
  return LANGUAGES.has(language) ? language : 'en';
}

/** All that charts say begins with one of these. */
const OF_CHARTS = /^(kline|market_kline)/;

export const pageTexts = ({ locale, messages }: TextTable): ChartTexts => ({
  lang: pageLanguage(locale),
  messages: Object.fromEntries(Object.entries(messages).filter(([key]) => OF_CHARTS.test(key))),
});
