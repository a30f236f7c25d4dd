import { useStore } from 'zustand';
import type { TextVariables } from './message/formatMessage';
import { type TextTable, textTable } from './table';
import { translateWith } from './translate';

/** The look-up for components: what it gives is drawn anew when the language changes. */
export function useText(): (key: string, variables?: TextVariables) => string {
  const table = useStore(textTable);
  return (key, variables) => translateWith(table, key, variables);
}

/** All texts of the language in force, for a page that can't look them up itself. */
export const useTextTable = (): TextTable => useStore(textTable);
