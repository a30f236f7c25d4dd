import { log } from '@/platform/log';
import { isRightToLeft } from './locales';
import { formatMessage, type TextVariables } from './message/formatMessage';
import { inOrder, standingAlone } from './message/inOrder';
import { type Message, parseMessage } from './message/parseMessage';
import { type TextTable, textTable } from './table';

const parsed = new Map<string, Message>();
const pluralRules = new Map<string, Intl.PluralRules>();

function remembered<T>(values: Map<string, T>, key: string, make: (key: string) => T): T {
  const known = values.get(key);
  if (known !== undefined) return known;
  const made = make(key);
  values.set(key, made);
  return made;
}

const rulesOf = (locale: string) =>
  remembered(pluralRules, locale, (tag) => new Intl.PluralRules(tag));

/** The text of a key in the language in force, its named variables filled in. */
export const l10nTranslate = (key: string, variables?: TextVariables): string =>
  translateWith(textTable.getState(), key, variables);

/** For a key that the exchange has named: there may be no text for it. */
export const l10nTranslateOr = (fallback: string, key: string): string =>
  textTable.getState().messages[key] === undefined ? fallback : l10nTranslate(key);

export function translateWith(table: TextTable, key: string, variables: TextVariables = {}) {
  const source = table.messages[key];
  if (source === undefined) {
    log.debug(`No text for ${key}`);
    return key;
  }
  const runsLeft = isRightToLeft(table.locale);
  if (!source.includes('{')) return runsLeft ? inOrder(source) : source;
  const missing: string[] = [];
  const text = formatMessage(remembered(parsed, source, parseMessage), variables, {
    pluralOf: (count) => rulesOf(table.locale).select(count),
    written: runsLeft ? standingAlone : String,
    onMissing: (name) => missing.push(name),
  });
  if (missing.length > 0) log.debug(`Missing variables for ${key}: [${missing.join(',')}]`);
  return runsLeft ? inOrder(text) : text;
}
