import { existsSync, readFileSync } from 'node:fs';
import { traditionalWriter } from '@/texts/build/toTraditional';
import { findNamedLocale } from '@/texts/findNamedLocale';
import { exchangeNameOf, supportedLocales } from '@/texts/locales';
import { inOrder } from '@/texts/message/inOrder';
import type { Call } from './route';

export interface ServerText {
  en: string;
  zh: string;
  /** Its name among the translations, where one English word stands for two. */
  as?: string;
  /** What stands for "{name}" in every language. */
  values?: Readonly<Record<string, string>>;
}

/** By the two letters with which a client's language begins. */
export const runsLeft = (language: string): boolean =>
  supportedLocales.some(({ tag, isRightToLeft }) => isRightToLeft && tag.slice(0, 2) === language);

/** The languages that a client can name. */
export const LANGUAGES = supportedLocales.map(({ tag }) => exchangeNameOf(tag));

type Headers = Call['headers'];

const isTraditional = ({ language }: Headers) => findNamedLocale(String(language)) === 'zh-Hant-HK';

let toTraditional: Promise<(text: string) => string> | null = null;
let convert = (text: string) => text;

/** The dictionary takes a second to load, so it waits for somebody who reads traditional Chinese. */
export async function learnLanguage(headers: Headers) {
  if (!isTraditional(headers)) return;
  toTraditional ??= traditionalWriter();
  convert = await toTraditional;
}

const translations = new Map<string, Readonly<Record<string, string>>>();

/** By their English words; what a language lacks, and longer notices, stay English. */
function translationsInto(language: string): Readonly<Record<string, string>> {
  const known = translations.get(language);
  if (known) return known;
  const file = new URL(`../translations/${language}.json`, import.meta.url);
  const read = existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {};
  translations.set(language, read);
  return read;
}

/** With its unit; a time with its date. */
const FIGURE = /\d[\d.,:-]*(?: (?:\d[\d:]*|[A-Z]{2,}\b))?/g;

/** "2,000.5 USDT" would be two and a half where a comma begins the decimals. */
function figureIn(language: string, figure = ''): string {
  const parts = new Intl.NumberFormat(language, { numberingSystem: 'latn' }).formatToParts(12345.6);
  const written = (type: string) => parts.find((part) => part.type === type)?.value ?? '';
  const separators: Readonly<Record<string, string>> = {
    ',': written('group'),
    '.': written('decimal'),
  };
  return figure.replace(/^\d[\d,]*(\.\d+)?(?=$| )/, (number) =>
    number.replace(/[,.]/g, (separator) => separators[separator] ?? separator),
  );
}

/** A text that names figures is translated once for all of them, with "{}" in their place. */
function translationOf(text: string, language: string): string | undefined {
  const known = translationsInto(language);
  const figures = text.match(FIGURE) ?? [];
  return (
    known[text] ??
    known[text.replace(FIGURE, '{}')]?.replaceAll('{}', () => figureIn(language, figures.shift()))
  );
}

/** For the address of a picture, whose own request names none. */
export const languageOf = ({ headers }: Pick<Call, 'headers'>): string =>
  /^[a-z]{2}(-\w+)*$/.exec(String(headers.language))?.[0] ?? 'en';

/** Marks within an address would lead elsewhere. */
const inOrderBesideLinks = (text: string) =>
  text
    .split(/(\]\([^)]*\))/)
    .map((part, place) => (place % 2 === 0 ? inOrder(part) : part))
    .join('');

/** Texts that the exchange writes itself come in the language that the client names. */
export function inLanguage({ headers }: Pick<Call, 'headers'>, text: ServerText): string {
  const { en, zh, as = '', values = {} } = text;
  const language = /^[a-z]{2}/.exec(String(headers.language))?.[0] ?? 'en';
  const fill = (words: string, write = (value: string) => value) =>
    words.replace(/\{(\w+)\}/g, (name, key) => write(values[key] ?? name));
  if (!findNamedLocale(language)?.startsWith('zh')) {
    const own = translationsInto(language)[as] ?? translationOf(en, language);
    if (own === undefined) return fill(en);
    const filled = fill(own, (value) => figureIn(language, value));
    return runsLeft(language) ? inOrderBesideLinks(filled) : filled;
  }
  return fill(isTraditional(headers) ? convert(zh) : zh);
}
