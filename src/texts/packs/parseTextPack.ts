import type { Texts } from '../loadBuiltInTexts';
import { type LocaleTag, textPackNameOf } from '../locales';
import { messageVariables } from '../message/messageVariables';
import { parseExchangeLocale } from '../parseExchangeLocale';
import { outdatedTexts } from './outdatedTexts';

/**
 * Built-in texts to compare a pack with. `packLanguage` contains those in the language of the pack,
 * and is empty if the app has none.
 */
export interface BuiltInTexts {
  packLanguage: Texts;
  english: Texts;
  chinese: Texts;
}

/**
 * Returns the usable texts of a downloaded pack, or null if it isn't a pack of this language. Texts
 * that are empty, broken, outdated or still Chinese are left out, and the built-in ones are used
 * instead.
 */
export function parseTextPack(
  json: string,
  locale: LocaleTag,
  builtIn: BuiltInTexts,
): Texts | null {
  const pack: unknown = JSON.parse(json);
  if (typeof pack !== 'object' || pack === null || Array.isArray(pack)) return null;
  const { '@@locale': packLocale, ...entries } = pack as Record<string, unknown>;
  if (typeof packLocale === 'string' && parseExchangeLocale(packLocale) !== locale) return null;

  const isUsable = createTextCheck(textPackNameOf(locale), builtIn);
  const usable = Object.entries(entries).filter(
    (entry): entry is [string, string] =>
      typeof entry[1] === 'string' && isUsable(entry[0], entry[1]),
  );
  return usable.length > 0 ? Object.fromEntries(usable) : null;
}

const createTextCheck =
  (language: string, builtIn: BuiltInTexts) => (key: string, text: string) => {
    if (key.startsWith('@') || text.trim() === '') return false;
    const isChinese = text === builtIn.chinese[key] || text === outdatedTexts.zh?.[key];
    if (isChinese && language !== 'zh') return false;
    if (builtIn.packLanguage[key] !== undefined && text === outdatedTexts[language]?.[key])
      return false;
    const variables = messageVariables(text);
    const builtInText = builtIn.packLanguage[key] ?? builtIn.english[key];
    return (
      variables !== null &&
      (builtInText === undefined || variables === messageVariables(builtInText))
    );
  };
