import { existsSync, readFileSync } from 'node:fs';
import { loadTraditionalConverter } from '@/texts/build/toTraditional';
import { supportedLocales, toExchangeLocale } from '@/texts/locales';
import { isolateLtrParts } from '@/texts/message/isolateLtrParts';
import { parseExchangeLocale } from '@/texts/parseExchangeLocale';
import type { Call } from './route';

export interface ServerText {
  en: string;
  zh: string;
  /** Key of the translation, if the same English text needs several different translations. */
  as?: string;
  /** Values of placeholders such as `{name}`. */
  values?: Readonly<Record<string, string>>;
}

/** Returns whether a language is written from right to left. `language` is its two-letter code. */
export const isRtlLanguage = (language: string): boolean =>
  supportedLocales.some(({ tag, isRightToLeft }) => isRightToLeft && tag.slice(0, 2) === language);

/** Codes of all languages, as clients send them. */
export const LANGUAGES = supportedLocales.map(({ tag }) => toExchangeLocale(tag));

type Headers = Call['headers'];

const isTraditional = ({ language }: Headers) =>
  parseExchangeLocale(String(language)) === 'zh-Hant-HK';

let converter: Promise<(text: string) => string> | null = null;
let toTraditional = (text: string) => text;

/**
 * Loads the dictionary for traditional Chinese. This takes a second, so it happens only when a
 * client uses that language.
 */
export async function loadTraditionalChinese(headers: Headers) {
  if (!isTraditional(headers)) return;
  converter ??= loadTraditionalConverter();
  toTraditional = await converter;
}

const translations = new Map<string, Readonly<Record<string, string>>>();

/**
 * Returns the translations by their English text. Texts without a translation, such as long
 * notices, stay English.
 */
function translationsInto(language: string): Readonly<Record<string, string>> {
  const loaded = translations.get(language);
  if (loaded) return loaded;
  const file = new URL(`../translations/${language}.json`, import.meta.url);
  const texts = existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {};
  translations.set(language, texts);
  return texts;
}

/** Number with its unit, or date with its time. */
const NUMBER_OR_DATE = /\d[\d.,:-]*(?: (?:\d[\d:]*|[A-Z]{2,}\b))?/g;

/** Replaces the separators of an English number: in Spanish, "2,000" would mean 2. */
function localiseNumber(language: string, text = ''): string {
  const parts = new Intl.NumberFormat(language, { numberingSystem: 'latn' }).formatToParts(12345.6);
  const separatorOf = (type: string) => parts.find((part) => part.type === type)?.value ?? '';
  const separators: Readonly<Record<string, string>> = {
    ',': separatorOf('group'),
    '.': separatorOf('decimal'),
  };
  return text.replace(/^\d[\d,]*(\.\d+)?(?=$| )/, (number) =>
    number.replace(/[,.]/g, (separator) => separators[separator] ?? separator),
  );
}

/** Texts that differ only in numbers share a translation, with "{}" in place of each number. */
function translationOf(text: string, language: string): string | undefined {
  const texts = translationsInto(language);
  const numbers = text.match(NUMBER_OR_DATE) ?? [];
  return (
    texts[text] ??
    texts[text.replace(NUMBER_OR_DATE, '{}')]?.replaceAll('{}', () =>
      localiseNumber(language, numbers.shift()),
    )
  );
}

/**
 * Returns the client's language, to be added to the URLs of pictures: browsers load pictures
 * without the `language` header.
 */
export const languageOf = ({ headers }: Pick<Call, 'headers'>): string =>
  /^[a-z]{2}(-\w+)*$/.exec(String(headers.language))?.[0] ?? 'en';

/** Adds direction marks to a text, but not to the URLs of its links, which would break. */
const isolateOutsideLinks = (text: string) =>
  text
    .split(/(\]\([^)]*\))/)
    .map((part, index) => (index % 2 === 0 ? isolateLtrParts(part) : part))
    .join('');

/** Returns a text of the exchange in the language of the client. */
export function inLanguage({ headers }: Pick<Call, 'headers'>, text: ServerText): string {
  const { en, zh, as = '', values = {} } = text;
  const language = /^[a-z]{2}/.exec(String(headers.language))?.[0] ?? 'en';
  const fill = (template: string, format = (value: string) => value) =>
    template.replace(/\{(\w+)\}/g, (name, key) => format(values[key] ?? name));
  if (!parseExchangeLocale(language)?.startsWith('zh')) {
    const translation = translationsInto(language)[as] ?? translationOf(en, language);
    if (translation === undefined) return fill(en);
    const filled = fill(translation, (value) => localiseNumber(language, value));
    return isRtlLanguage(language) ? isolateOutsideLinks(filled) : filled;
  }
  return fill(isTraditional(headers) ? toTraditional(zh) : zh);
}
