import { createStore } from 'zustand/vanilla';
import type { LocaleTag } from './locales';

export interface TextTable {
  readonly locale: LocaleTag;
  readonly messages: Readonly<Record<string, string>>;
}

/** The texts of the language in force; a change of language replaces the whole table. */
export const textTable = createStore<TextTable>(() => ({ locale: 'zh-Hans-CN', messages: {} }));

/** Tells of the language in force, now and whenever another one is shown. */
export function watchLocale(tell: (locale: LocaleTag) => void): () => void {
  tell(textTable.getState().locale);
  return textTable.subscribe((table, before) => {
    if (table.locale !== before.locale) tell(table.locale);
  });
}
