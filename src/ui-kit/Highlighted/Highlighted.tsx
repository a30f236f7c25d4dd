interface HighlightedProps {
  readonly text: string;
  readonly keyword: string;
}

/** Where in a text the keyword stands, letter for letter but for capitals. */
export function Highlighted({ text, keyword }: HighlightedProps) {
  if (!keyword) return text;
  const pattern = new RegExp(`(${keyword.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')})`, 'gi');
  return text.split(pattern).map((part, place) =>
    place % 2 === 1 ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: a part is its place
      <mark key={place} className="rounded-xs bg-accent/40 text-inherit">
        {part}
      </mark>
    ) : (
      part
    ),
  );
}
