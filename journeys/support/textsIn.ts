import { joinTexts, readTextFiles } from '@/texts/build/readTextFiles';

/** What the app says in a language, by key; English stands in for what it lacks. */
export function textsIn(language: string) {
  const files = readTextFiles('src');
  const texts = { ...joinTexts(files, 'en'), ...joinTexts(files, language) };
  return (key: string, values: Readonly<Record<string, string>> = {}): string => {
    const text = texts[key];
    if (text === undefined) throw new Error(`No text ${key}`);
    return text.replace(/\{(\w+)\}/g, (variable, name) => values[name] ?? variable);
  };
}

export type Texts = ReturnType<typeof textsIn>;
