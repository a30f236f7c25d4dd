import { createStore } from 'zustand/vanilla';
import type { LocaleTag } from './locales';

export interface TextTable {
  readonly locale: LocaleTag;
  readonly messages: Readonly<Record<string, string>>;
}

/** The texts of the language in force; a change of language replaces the whole table. */
export const textTable = createStore<TextTable>(() => ({ locale: 'zh-Hans-CN', messages: {} }));
