import { createStore } from 'zustand/vanilla';
import type { LocaleTag } from './locales';

export interface TextTable {
  readonly locale: LocaleTag;
  readonly messages: Readonly<Record<string, string>>;
}

/** Texts of the current language. A change of language replaces the whole table. */
export const textTable = createStore<TextTable>(() => ({ locale: 'zh-Hans-CN', messages: {} }));

/**
 * Calls `onLocale` with the current language, and again whenever another one is displayed. Returns
 * the function that stops this.
 */
export function watchLocale(onLocale: (locale: LocaleTag) => void): () => void {
  onLocale(textTable.getState().locale);
  return textTable.subscribe((table, before) => {
    if (table.locale !== before.locale) onLocale(table.locale);
  });
}
