import { type LocaleTag, toExchangeLocale } from '@/texts';
import type { QuickEntry, Titles } from './QuickEntry';

const SCRIPTS: Readonly<Record<string, string>> = { Hans: '_cn', Hant: '_tw' };

/**
 * Returns the title in the user's language, or undefined if there is none. The exchange has several
 * names for the same language, such as `zh_cn` and `zh_hans_cn`.
 */
function titleIn(titles: Titles, locale: LocaleTag): string | undefined {
  const { language, script = '', region = '' } = new Intl.Locale(locale);
  const names = [
    locale.toLowerCase().replaceAll('-', '_'),
    language + (SCRIPTS[script] ?? ''),
    `${language}_${region.toLowerCase()}`,
    toExchangeLocale(locale).toLowerCase().replace('-', '_'),
    language,
  ];
  const exactTitle = names.map((name) => titles[name]).find(Boolean);
  return (
    exactTitle ?? Object.entries(titles).find(([name]) => name.split('_')[0] === language)?.[1]
  );
}

const english = (titles: Titles) => titles.en_us ?? titles.en;

/**
 * Returns the entry with its title and category in the user's language, or null if there is no
 * title to show.
 */
export function localizeEntry(entry: QuickEntry, locale: LocaleTag): QuickEntry | null {
  const { titles, categoryTitles, isStrict } = entry;
  const hasTitles = Object.keys(titles).length > 0;
  const localTitle = titleIn(titles, locale);
  if (hasTitles && !localTitle && isStrict) return null;
  const title = localTitle ?? english(titles) ?? entry.title;
  const categoryName =
    titleIn(categoryTitles, locale) ?? english(categoryTitles) ?? entry.categoryName;
  return title ? { ...entry, title, categoryName } : null;
}
