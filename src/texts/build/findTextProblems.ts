import { supportedLocales, textPackNameOf } from '../locales';
import { messageVariables } from '../message/messageVariables';
import { type Message, parseMessage } from '../message/parseMessage';
import type { TextFile } from './readTextFiles';

/**
 * Languages in which every text is written, next to the code that displays it. The texts in all
 * other languages are translations of these.
 */
const ORIGINAL_LANGUAGES = ['zh', 'en'];
/** Traditional Chinese is generated from simplified Chinese. */
const LANGUAGES = supportedLocales
  .map(({ tag }) => textPackNameOf(tag))
  .filter((pack) => pack !== 'zh-Hant');

/** Returns the problems in the text files, one line each, for the developer who has to fix them. */
export function findTextProblems(
  files: readonly TextFile[],
  sources: readonly string[],
  languages: readonly string[] = LANGUAGES,
): string[] {
  const texts = new Map<string, Map<string, string>>();
  const problems: string[] = [];
  for (const { path, language, texts: fileTexts } of files) {
    for (const [key, text] of Object.entries(fileTexts)) {
      const textByLanguage = texts.get(key) ?? new Map<string, string>();
      if (textByLanguage.has(language))
        problems.push(`${key}: defined twice in ${language}, also in ${path}`);
      texts.set(key, textByLanguage.set(language, text));
    }
    if (!ORIGINAL_LANGUAGES.includes(language) && !isInOrder(Object.keys(fileTexts))) {
      problems.push(`${path}: the keys are not sorted`);
    }
  }
  for (const [key, textByLanguage] of texts)
    problems.push(...findKeyProblems(key, textByLanguage, languages));
  for (const key of keysInUse(sources, [...texts.keys()])) {
    if (!texts.has(key)) problems.push(`${key}: used in the code, but in no text file`);
  }
  return problems;
}

const isInOrder = (keys: readonly string[]) =>
  keys.every((key, index) => index === 0 || (keys[index - 1] ?? '') < key);

function findKeyProblems(
  key: string,
  texts: ReadonlyMap<string, string>,
  languages: readonly string[],
): string[] {
  if (!texts.has('zh') && !texts.has('en')) {
    return [`${key}: only in ${[...texts.keys()].join()}, but not in zh or en`];
  }
  const missing = languages.filter((language) => !texts.has(language));
  const problems = missing.length > 0 ? [`${key}: missing in ${missing.join()}`] : [];
  for (const [language, text] of texts) {
    const fault = findTextFault(language, text, texts);
    if (fault) problems.push(`${key}: ${language} ${fault}`);
  }
  return problems;
}

function findTextFault(
  language: string,
  text: string,
  textByLanguage: ReadonlyMap<string, string>,
) {
  const variables = messageVariables(text);
  if (variables === null) return 'has an unmatched brace';
  if (/, plural,.*#/s.test(text)) return 'has # instead of the variable';
  const chinese = textByLanguage.get('zh') ?? '';
  if (variables !== messageVariables(chinese)) return 'has different variables than zh';
  if (text.trim() === '' && chinese !== '') return 'is empty';
  const english = textByLanguage.get('en') ?? '';
  const missing = missingPluralForms(language, text, english);
  if (missing.length > 0) return `lacks the plural forms ${missing.join()}`;
  if (language.startsWith('zh') || language === 'en') return null;
  if (/\p{Script=Han}/u.test(text) && !/\p{Script=Han}/u.test(english)) return 'is still Chinese';
  return text === english && isSentence(text) ? 'is still English' : null;
}

/** Names of products and networks are the same in every language, but sentences aren't. */
const isSentence = (text: string) =>
  (text.match(/(?<![\w{])[a-z]{2,}(?![\w}])/g)?.length ?? 0) >= 2;

const COUNTS = Array.from({ length: 201 }, (_, count) => count);

/**
 * Returns the names of the plural forms that a text lacks. `=1` counts as `one`, as in
 * `parseMessage`. Some languages also use `one` for 21, so their texts must contain the number:
 * `=1{1 file}` would be displayed for 21 files.
 */
function missingPluralForms(language: string, text: string, english: string): readonly string[] {
  const rules = new Intl.PluralRules(language);
  const requiredForms = new Set([...COUNTS.map((count) => rules.select(count)), 'other']);
  const plurals = pluralsOf(parseMessage(text));
  if (plurals.length === 0) {
    const isCounted = requiredForms.size > 1 && pluralsOf(parseMessage(english)).length > 0;
    return isCounted ? [...requiredForms] : [];
  }
  return [...requiredForms].filter((form) =>
    plurals.some((forms) => !forms.has(form) && dependsOnNumber(forms)),
  );
}

/**
 * Returns whether the forms depend on the exact number. Some plurals only distinguish zero from all
 * others.
 */
const dependsOnNumber = (forms: ReadonlyMap<string, Message>) =>
  [...forms.keys()].some((form) => form !== 'zero' && form !== 'other');

const pluralsOf = (message: Message): ReadonlyMap<string, Message>[] =>
  message.flatMap((part) => {
    if (typeof part === 'string' || !('kind' in part)) return [];
    const inner = [...part.forms.values()].flatMap(pluralsOf);
    return part.kind === 'plural' ? [part.forms, ...inner] : inner;
  });

/**
 * Returns the keys that the code looks up, and all other strings that look like keys, because they
 * may be looked up later.
 */
function keysInUse(sources: readonly string[], definedKeys: readonly string[]): Set<string> {
  const prefixes = new Set(definedKeys.map((key) => key.split('_')[0]));
  const keyLike = new RegExp(`['"]((?:${[...prefixes].join('|')})_[a-z][A-Za-z0-9]*)['"]`, 'g');
  const keys = new Set<string>();
  for (const source of sources) {
    const functionNames = [...source.matchAll(/(\w+) = useText\(\)/g)].map(([, name]) => name);
    const keyInCall = new RegExp(
      `\\b(?:${['l10nTranslate', ...functionNames].join('|')})\\(\\s*'(.+?)'`,
      'g',
    );
    for (const pattern of [keyLike, keyInCall]) {
      for (const [, key = ''] of source.matchAll(pattern)) keys.add(key);
    }
  }
  return keys;
}
