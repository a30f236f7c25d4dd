import { firstTexts, otherTexts } from 'virtual:texts';

export type Texts = Readonly<Record<string, string>>;

/** What the first screen says in a language; nothing in one that the app doesn't speak. */
export const firstPack = async (language: string): Promise<Texts> =>
  (await firstTexts[language]?.())?.default ?? {};

/** All texts that the app brings along in a language. */
export async function builtInPack(language: string): Promise<Texts> {
  const [first, others] = await Promise.all([firstPack(language), otherTexts[language]?.()]);
  return { ...first, ...others?.default };
}
