import { useStore } from 'zustand';
import { textTable } from './table';
import { l10nTranslate, type TextVariables } from './translate';

/** The look-up for components: what it gives is drawn anew when the language changes. */
export function useText(): (key: string, variables?: TextVariables) => string {
  const table = useStore(textTable);
  return (key, variables) => (table ? l10nTranslate(key, variables) : key);
}
