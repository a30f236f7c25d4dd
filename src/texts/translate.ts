import { textTable } from './table';

export type TextVariables = Readonly<Record<string, string | number>>;

/** The text of a key in the language in force, its named variables filled in. */
export function l10nTranslate(key: string, variables: TextVariables = {}): string {
  const message = textTable.getState().messages[key] ?? key;
  return message.replace(/\{(\w+)\}/g, (_, name: string) => String(variables[name] ?? ''));
}
