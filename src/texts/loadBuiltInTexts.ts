import { firstTexts, otherTexts } from 'virtual:texts';

export type Texts = Readonly<Record<string, string>>;

/**
 * Returns the texts of the first page in a language. Empty if the app doesn't support the language.
 */
export const firstPageTexts = async (language: string): Promise<Texts> =>
  (await firstTexts[language]?.())?.default ?? {};

/** Returns all built-in texts in a language. */
export async function loadBuiltInTexts(language: string): Promise<Texts> {
  const [first, others] = await Promise.all([firstPageTexts(language), otherTexts[language]?.()]);
  return { ...first, ...others?.default };
}
