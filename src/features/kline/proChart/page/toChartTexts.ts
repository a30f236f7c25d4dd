import type { ChartTexts } from '@/chartPage/protocol';
import type { TextTable } from '@/texts';

const LANGUAGES = new Set('en ja ko ru es fr de it pt vi th id tr km fa'.split(' '));

/** Returns the language code that the chart page knows. Unsupported languages become English. */
export function toChartLanguage(tag: string): string {
  const { language, region = '' } = new Intl.Locale(tag);
  if (language === 'zh') return ['TW', 'HK'].includes(region) ? 'zh_TW' : 'zh';
  return LANGUAGES.has(language) ? language : 'en';
}

/** Matches the keys of all texts that the chart page displays. */
const CHART_TEXT_KEY = /^(kline|market_kline)/;

export const toChartTexts = ({ locale, messages }: TextTable): ChartTexts => ({
  lang: toChartLanguage(locale),
  messages: Object.fromEntries(
    Object.entries(messages).filter(([key]) => CHART_TEXT_KEY.test(key)),
  ),
});
