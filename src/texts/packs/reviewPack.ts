import type { Texts } from '../builtInPack';
import { findNamedLocale } from '../findNamedLocale';
import { type LocaleTag, packOf } from '../locales';
import { messageVariables } from '../message/messageVariables';
import { outdatedTexts } from './outdatedTexts';

/** What the app itself says, in the pack's language as far as it speaks it. */
export interface OwnTexts {
  language: Texts;
  english: Texts;
  chinese: Texts;
}

/**
 * The texts of a downloaded pack that may be shown, or null when it is no pack of the language.
 * A text that is empty, broken, outdated or still Chinese is left out: the app's own stands.
 */
export function reviewPack(json: string, locale: LocaleTag, own: OwnTexts): Texts | null {
  const pack: unknown = JSON.parse(json);
  if (typeof pack !== 'object' || pack === null || Array.isArray(pack)) return null;
  const { '@@locale': named, ...entries } = pack as Record<string, unknown>;
  if (typeof named === 'string' && findNamedLocale(named) !== locale) return null;

  const isGood = textReview(packOf(locale), own);
  const good = Object.entries(entries).filter(
    (entry): entry is [string, string] =>
      typeof entry[1] === 'string' && isGood(entry[0], entry[1]),
  );
  return good.length > 0 ? Object.fromEntries(good) : null;
}

const textReview = (language: string, own: OwnTexts) => (key: string, text: string) => {
  if (key.startsWith('@') || text.trim() === '') return false;
  const isChinese = text === own.chinese[key] || text === outdatedTexts.zh?.[key];
  if (isChinese && language !== 'zh') return false;
  if (own.language[key] !== undefined && text === outdatedTexts[language]?.[key]) return false;
  const variables = messageVariables(text);
  const ownText = own.language[key] ?? own.english[key];
  return variables !== null && (ownText === undefined || variables === messageVariables(ownText));
};
