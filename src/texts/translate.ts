import { log } from '@/platform/log';
import { isRightToLeft } from './locales';
import { formatMessage, type TextVariables } from './message/formatMessage';
import { isolateDirection, isolateLtrParts } from './message/isolateLtrParts';
import { type Message, parseMessage } from './message/parseMessage';
import { type TextTable, textTable } from './textTable';

const parsedMessages = new Map<string, Message>();
const pluralRules = new Map<string, Intl.PluralRules>();

function getOrCreate<T>(values: Map<string, T>, key: string, create: (key: string) => T): T {
  const cached = values.get(key);
  if (cached !== undefined) return cached;
  const created = create(key);
  values.set(key, created);
  return created;
}

const rulesOf = (locale: string) =>
  getOrCreate(pluralRules, locale, (tag) => new Intl.PluralRules(tag));

/** Returns the text of a key in the current language, with its variables filled in. */
export const l10nTranslate = (key: string, variables?: TextVariables): string =>
  translateWith(textTable.getState(), key, variables);

/** For keys sent by the exchange. Returns the fallback if there is no text for the key. */
export const l10nTranslateOr = (fallback: string, key: string): string =>
  textTable.getState().messages[key] === undefined ? fallback : l10nTranslate(key);

export function translateWith(table: TextTable, key: string, variables: TextVariables = {}) {
  const source = table.messages[key];
  if (source === undefined) {
    log.debug(`No text for ${key}`);
    return key;
  }
  const isRtl = isRightToLeft(table.locale);
  if (!source.includes('{')) return isRtl ? isolateLtrParts(source) : source;
  const missing: string[] = [];
  const text = formatMessage(getOrCreate(parsedMessages, source, parseMessage), variables, {
    pluralOf: (count) => rulesOf(table.locale).select(count),
    formatValue: isRtl ? isolateDirection : String,
    onMissing: (name) => missing.push(name),
  });
  if (missing.length > 0) log.debug(`Missing variables for ${key}: [${missing.join(',')}]`);
  return isRtl ? isolateLtrParts(text) : text;
}
