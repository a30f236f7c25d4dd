import { useStore } from 'zustand';
import type { TextVariables } from './message/formatMessage';
import { type TextTable, textTable } from './textTable';
import { translateWith } from './translate';

/**
 * Returns the function that translates keys. The component re-renders when the language changes.
 */
export function useText(): (key: string, variables?: TextVariables) => string {
  const table = useStore(textTable);
  return (key, variables) => translateWith(table, key, variables);
}

/** Returns all texts of the current language, to pass them to the chart's frame. */
export const useTextTable = (): TextTable => useStore(textTable);
