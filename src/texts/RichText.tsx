import { Fragment, isValidElement, type ReactNode } from 'react';
import { useText } from './useText';

interface RichTextProps {
  /** Key of the text. */
  of: string;
  /** Values of the text's variables. Elements keep their appearance. */
  values: Readonly<Record<string, string | number | ReactNode>>;
}

/** Surrounds the names of elements in the translated text. No text contains this character. */
const MARK = '\u{E000}';

/**
 * Displays a text in which some values are React elements, such as highlighted amounts. They appear
 * wherever each language places them.
 */
export function RichText({ of, values }: RichTextProps) {
  const t = useText();
  const variables = Object.entries(values).map(([name, value]) => [
    name,
    isValidElement(value) ? MARK + name + MARK : String(value),
  ]);
  const parts = t(of, Object.fromEntries(variables)).split(MARK);
  // Every second part is the name of an element.
  return parts.map((part, index) =>
    // biome-ignore lint/suspicious/noArrayIndexKey: a text can contain the same element twice
    index % 2 === 0 ? part : <Fragment key={index}>{values[part]}</Fragment>,
  );
}
