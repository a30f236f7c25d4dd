import { Fragment, isValidElement, type ReactNode } from 'react';
import { useText } from './useText';

interface RichTextProps {
  /** The text's key. */
  of: string;
  /** What takes the places of its variables; elements keep their looks. */
  values: Readonly<Record<string, string | number | ReactNode>>;
}

/** Stands around the names of elements; no text has it. */
const MARK = '\u{E000}';

/** A text in which some of the values stand out, wherever a language puts them. */
export function RichText({ of, values }: RichTextProps) {
  const t = useText();
  const variables = Object.entries(values).map(([name, value]) => [
    name,
    isValidElement(value) ? MARK + name + MARK : String(value),
  ]);
  const parts = t(of, Object.fromEntries(variables)).split(MARK);
  // Every second part is a name.
  return parts.map((part, place) =>
    place % 2 === 0 ? part : <Fragment key={part}>{values[part]}</Fragment>,
  );
}
