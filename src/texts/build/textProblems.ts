import { packOf, supportedLocales } from '../locales';
import { messageVariables } from '../message/messageVariables';
import { type Message, parseMessage } from '../message/parseMessage';
import type { TextFile } from './readTextFiles';

/** Every text is written in both, beside whoever shows it. The others are translated from them. */
const ORIGINALS = ['zh', 'en'];
/** Traditional Chinese is made of simplified. */
const LANGUAGES = supportedLocales
  .map(({ tag }) => packOf(tag))
  .filter((pack) => pack !== 'zh-Hant');

/** What is wrong with the text files, one line a fault, for whoever has to mend it. */
export function textProblems(
  files: readonly TextFile[],
  sources: readonly string[],
  languages: readonly string[] = LANGUAGES,
): string[] {
  const texts = new Map<string, Map<string, string>>();
  const problems: string[] = [];
  for (const { path, language, texts: own } of files) {
    for (const [key, text] of Object.entries(own)) {
      const known = texts.get(key) ?? new Map<string, string>();
      if (known.has(language)) problems.push(`${key}: ${language} has it twice, also in ${path}`);
      texts.set(key, known.set(language, text));
    }
    if (!ORIGINALS.includes(language) && !isInOrder(Object.keys(own))) {
      problems.push(`${path}: the keys aren't in their order`);
    }
  }
  for (const [key, own] of texts) problems.push(...keyProblems(key, own, languages));
  for (const key of keysInUse(sources, [...texts.keys()])) {
    if (!texts.has(key)) problems.push(`${key}: used in the code, but in no text file`);
  }
  return problems;
}

const isInOrder = (keys: readonly string[]) =>
  keys.every((key, at) => at === 0 || (keys[at - 1] ?? '') < key);

function keyProblems(
  key: string,
  texts: ReadonlyMap<string, string>,
  languages: readonly string[],
): string[] {
  if (!texts.has('zh') && !texts.has('en')) {
    return [`${key}: left over in ${[...texts.keys()].join()}`];
  }
  const missing = languages.filter((language) => !texts.has(language));
  const problems = missing.length > 0 ? [`${key}: missing in ${missing.join()}`] : [];
  for (const [language, text] of texts) {
    const fault = textFault(language, text, texts);
    if (fault) problems.push(`${key}: ${language} ${fault}`);
  }
  return problems;
}

function textFault(language: string, text: string, all: ReadonlyMap<string, string>) {
  const variables = messageVariables(text);
  if (variables === null) return 'has a brace that belongs to nothing';
  if (/, plural,.*#/s.test(text)) return "has # for the number's name";
  const chinese = all.get('zh') ?? '';
  if (variables !== messageVariables(chinese)) return 'has other variables than zh';
  if (text.trim() === '' && chinese !== '') return 'is empty';
  const english = all.get('en') ?? '';
  const missing = missingForms(language, text, english);
  if (missing.length > 0) return `lacks the plural ${missing.join()}`;
  if (language.startsWith('zh') || language === 'en') return null;
  if (/\p{Script=Han}/u.test(text) && !/\p{Script=Han}/u.test(english)) return 'is still Chinese';
  return text === english && isSentence(text) ? 'is still English' : null;
}

/** Names of products and networks are the same everywhere, sentences aren't. */
const isSentence = (text: string) =>
  (text.match(/(?<![\w{])[a-z]{2,}(?![\w}])/g)?.length ?? 0) >= 2;

const COUNTS = Array.from({ length: 201 }, (_, count) => count);

/** The forms by name: `=1` would say "1 file" for 21 where the language has one form for both. */
function missingForms(language: string, text: string, english: string): readonly string[] {
  const rules = new Intl.PluralRules(language);
  const needed = new Set([...COUNTS.map((count) => rules.select(count)), 'other']);
  const plurals = pluralsOf(parseMessage(text));
  if (plurals.length === 0) {
    const isCounted = needed.size > 1 && pluralsOf(parseMessage(english)).length > 0;
    return isCounted ? [...needed] : [];
  }
  return [...needed].filter((form) => plurals.some((forms) => !forms.has(form) && counts(forms)));
}

/** A plural may also ask only whether there are any. */
const counts = (forms: ReadonlyMap<string, Message>) =>
  [...forms.keys()].some((form) => form !== 'zero' && form !== 'other');

const pluralsOf = (message: Message): ReadonlyMap<string, Message>[] =>
  message.flatMap((part) => {
    if (typeof part === 'string' || !('kind' in part)) return [];
    const inner = [...part.forms.values()].flatMap(pluralsOf);
    return part.kind === 'plural' ? [part.forms, ...inner] : inner;
  });

/** What is looked up, and whatever else is written like a text's key, to be looked up later. */
function keysInUse(sources: readonly string[], known: readonly string[]): Set<string> {
  const prefixes = new Set(known.map((key) => key.split('_')[0]));
  const keyLike = new RegExp(`['"]((?:${[...prefixes].join('|')})_[a-z][A-Za-z0-9]*)['"]`, 'g');
  const keys = new Set<string>();
  for (const source of sources) {
    const lookUps = [...source.matchAll(/(\w+) = useText\(\)/g)].map(([, name]) => name);
    const lookedUp = new RegExp(
      `\\b(?:${['l10nTranslate', ...lookUps].join('|')})\\(\\s*'(.+?)'`,
      'g',
    );
    for (const pattern of [keyLike, lookedUp]) {
      for (const [, key = ''] of source.matchAll(pattern)) keys.add(key);
    }
  }
  return keys;
}
