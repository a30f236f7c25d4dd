interface HighlightedTextProps {
  readonly text: string;
  readonly keyword: string;
}

/** Text in which all occurrences of the keyword are highlighted. Ignores upper and lower case. */
export function HighlightedText({ text, keyword }: HighlightedTextProps) {
  if (!keyword) return text;
  const pattern = new RegExp(`(${keyword.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')})`, 'gi');
  return text.split(pattern).map((part, index) =>
    index % 2 === 1 ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: parts are identified by their position
      <mark key={index} className="rounded-xs bg-accent/40 text-inherit">
        {part}
      </mark>
    ) : (
      part
    ),
  );
}
