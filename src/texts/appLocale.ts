import { useStore } from 'zustand';
import { readStored, writeStored } from '@/platform/storage';
import { displayTexts } from './displayTexts';
import { type LocaleTag, resolveLocale, toExchangeLocale } from './locales';
import { textTable } from './textTable';

const STORAGE_KEY = 'locale';

/** Returns the language chosen in the app, or else the device's. */
const preferredLocale = () =>
  resolveLocale([readStored(STORAGE_KEY) ?? '', ...(globalThis.navigator?.languages ?? [])]);

/** Loads the texts. Start-up waits for it, because the first page needs them. */
export async function initTexts(): Promise<void> {
  globalThis.addEventListener?.('languagechange', () => void displayTexts(preferredLocale()));
  await displayTexts(preferredLocale());
}

/** Changes the language immediately and for later starts. Rejects if the texts can't be loaded. */
export async function changeLocale(locale: LocaleTag): Promise<void> {
  await displayTexts(locale);
  const isStillChosen = textTable.getState().locale === locale;
  if (isStillChosen) writeStored(STORAGE_KEY, locale.replaceAll('-', '_'));
}

/** Returns the language of the displayed texts, which is one of `supportedLocales`. */
export const useAppLocale = (): LocaleTag => useStore(textTable, (table) => table.locale);

export const currentAppLocale = (): Intl.Locale => new Intl.Locale(textTable.getState().locale);

/**
 * Returns the exchange's name for the displayed language, for requests and for the URLs of its web
 * pages. See `toExchangeLocale`: traditional Chinese has the code of Greek.
 */
export const requestLanguageTag = (): string => toExchangeLocale(textTable.getState().locale);
