import { builtInTexts } from 'virtual:texts';

/** The texts that the app brings along in a language; none for one that it doesn't speak. */
export const builtInPack = async (language: string): Promise<Readonly<Record<string, string>>> =>
  (await builtInTexts[language]?.())?.default ?? {};
