import { createStore } from 'zustand/vanilla';

export interface TextTable {
  readonly locale: string;
  readonly messages: Readonly<Record<string, string>>;
}

/** The texts of the language in force; a change of language replaces the whole table. */
export const textTable = createStore<TextTable>(() => ({ locale: 'zh-CN', messages: {} }));
