import { messageVariables } from '../message/messageVariables';
import type { TextFile } from './readTextFiles';

/** Every text is written in both; other languages may hold a part of them. */
const COMPLETE = ['zh', 'en'];

/** What is wrong with the text files, one line a fault, for whoever has to mend it. */
export function textProblems(files: readonly TextFile[], sources: readonly string[]): string[] {
  const texts = new Map<string, Map<string, string>>();
  const problems: string[] = [];
  for (const { path, language, texts: own } of files) {
    for (const [key, text] of Object.entries(own)) {
      const known = texts.get(key) ?? new Map<string, string>();
      if (known.has(language)) problems.push(`${key}: ${language} has it twice, also in ${path}`);
      texts.set(key, known.set(language, text));
    }
  }
  for (const [key, languages] of texts) problems.push(...keyProblems(key, languages));
  for (const key of keysInUse(sources, [...texts.keys()])) {
    if (!texts.has(key)) problems.push(`${key}: used in the code, but in no text file`);
  }
  return problems;
}

function keyProblems(key: string, languages: ReadonlyMap<string, string>): string[] {
  const missing = COMPLETE.filter((language) => !languages.has(language));
  if (missing.length > 0) return [`${key}: missing in ${missing.join()}`];
  const expected = messageVariables(languages.get('zh') ?? '');
  return [...languages].flatMap(([language, text]) => {
    const variables = messageVariables(text);
    if (variables === null) return [`${key}: ${language} has a brace that belongs to nothing`];
    if (/, plural,.*#/s.test(text)) return [`${key}: ${language} has # for the number's name`];
    return variables === expected ? [] : [`${key}: ${language} has other variables than zh`];
  });
}

/** What is looked up, and whatever else is written like a text's key, to be looked up later. */
function keysInUse(sources: readonly string[], known: readonly string[]): Set<string> {
  const prefixes = new Set(known.map((key) => key.split('_')[0]));
  const keyLike = new RegExp(`'((?:${[...prefixes].join('|')})_[a-z][A-Za-z0-9]*)'`, 'g');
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
