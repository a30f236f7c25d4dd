import { exchangeNameOf, type LocaleTag } from '@/texts';
import type { QuickEntry, Titles } from './QuickEntry';

const SCRIPTS: Readonly<Record<string, string>> = { Hans: '_cn', Hant: '_tw' };

/** The title in the user's language, in whichever way its name is written; undefined without one. */
function titleIn(titles: Titles, locale: LocaleTag): string | undefined {
  const { language, script = '', region = '' } = new Intl.Locale(locale);
  const names = [
    locale.toLowerCase().replaceAll('-', '_'),
    language + (SCRIPTS[script] ?? ''),
    `${language}_${region.toLowerCase()}`,
    exchangeNameOf(locale).toLowerCase().replace('-', '_'),
    language,
  ];
  const own = names.map((name) => titles[name]).find(Boolean);
  return own ?? Object.entries(titles).find(([name]) => name.split('_')[0] === language)?.[1];
}

const english = (titles: Titles) => titles.en_us ?? titles.en;

/** The entry as this user reads it; null for one that has no title for them. */
export function inOwnLanguage(entry: QuickEntry, locale: LocaleTag): QuickEntry | null {
  const { titles, categoryTitles, isStrict } = entry;
  const hasTitles = Object.keys(titles).length > 0;
  const own = titleIn(titles, locale);
  if (hasTitles && !own && isStrict) return null;
  const title = own ?? english(titles) ?? entry.title;
  const categoryName =
    titleIn(categoryTitles, locale) ?? english(categoryTitles) ?? entry.categoryName;
  return title ? { ...entry, title, categoryName } : null;
}
