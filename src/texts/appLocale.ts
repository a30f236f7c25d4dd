import { useStore } from 'zustand';
import { readStored, writeStored } from '@/platform/storage';
import { loadTexts } from './loadTexts';
import { exchangeNameOf, type LocaleTag, resolveLocale } from './locales';
import { textTable } from './table';

const STORED = 'locale';

/** The language chosen in the app, else the device's. */
const wantedLocale = () =>
  resolveLocale([readStored(STORED) ?? '', ...(globalThis.navigator?.languages ?? [])]);

/** Start-up waits for it, so that the first screen has its texts. */
export async function initTexts(): Promise<void> {
  globalThis.addEventListener?.('languagechange', () => void loadTexts(wantedLocale()));
  await loadTexts(wantedLocale());
}

/** Changes the language at once and for later runs; it rejects when the texts can't be had. */
export async function chooseLocale(locale: LocaleTag): Promise<void> {
  await loadTexts(locale);
  const overtaken = textTable.getState().locale !== locale;
  if (!overtaken) writeStored(STORED, locale.replaceAll('-', '_'));
}

/** The language of the texts on screen, as one of `supportedLocales`. */
export const useAppLocale = (): LocaleTag => useStore(textTable, (table) => table.locale);

export const currentAppLocale = (): Intl.Locale => new Intl.Locale(textTable.getState().locale);

/** The language as requests name it. */
export const requestLanguageTag = (): string => exchangeNameOf(textTable.getState().locale);
