import type { ChoicePart, Message } from './parseMessage';

export type TextVariables = Readonly<Record<string, string | number>>;

/** Rules of the language in which a message is formatted. */
export interface FormatContext {
  /** Returns the plural form that the language uses for a number: "one", "few", "other" … */
  pluralOf(count: number): string;
  /** Returns a value as it is inserted into the text. */
  formatValue(value: string | number): string;
  /** Called with the name of each variable that has no value. Its place in the text stays empty. */
  onMissing(name: string): void;
}

export function formatMessage(
  message: Message,
  variables: TextVariables,
  context: FormatContext,
): string {
  let text = '';
  for (const part of message) {
    if (typeof part === 'string') {
      text += part;
      continue;
    }
    const value = findValue(variables, part.variable);
    if (value === undefined) context.onMissing(part.variable);
    else if ('kind' in part)
      text += formatMessage(chooseForm(part, value, context), variables, context);
    else text += context.formatValue(value);
  }
  return text;
}

/**
 * Ignores upper and lower case: `{Count}` in a text and `count` in the code are the same variable.
 */
function findValue(variables: TextVariables, name: string): string | number | undefined {
  if (Object.hasOwn(variables, name)) return variables[name];
  const lowerCaseName = name.toLowerCase();
  const other = Object.keys(variables).find((key) => key.toLowerCase() === lowerCaseName);
  return other === undefined ? undefined : variables[other];
}

const EXACT_FORMS = ['zero', 'one', 'two'];

function chooseForm({ kind, forms }: ChoicePart, value: string | number, context: FormatContext) {
  const other = forms.get('other') ?? [];
  if (kind === 'select') return forms.get(String(value)) ?? other;
  const count = Number(value);
  const exact = forms.get(EXACT_FORMS[count] ?? '');
  if (exact) return exact;
  // A text without the form `two` uses `few` instead.
  const category = context.pluralOf(count);
  return forms.get(category) ?? (category === 'two' ? forms.get('few') : undefined) ?? other;
}
