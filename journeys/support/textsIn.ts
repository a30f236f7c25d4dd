import { joinTexts, readTextFiles } from '@/texts/build/readTextFiles';

/**
 * Returns a function that looks up texts of the app by key. Missing translations are in English.
 */
export function textsIn(language: string) {
  const files = readTextFiles('src');
  const texts = { ...joinTexts(files, 'en'), ...joinTexts(files, language) };
  return (key: string, values: Readonly<Record<string, string>> = {}): string => {
    const text = texts[key];
    if (text === undefined) throw new Error(`Unknown text key: ${key}`);
    return text.replace(/\{(\w+)\}/g, (variable, name) => values[name] ?? variable);
  };
}

export type Texts = ReturnType<typeof textsIn>;
