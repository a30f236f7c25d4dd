export interface Link {
  readonly text: string;
  readonly onClick: () => void;
}

interface Part extends Partial<Link> {
  readonly text: string;
  readonly start: number;
}

/**
 * Splits a sentence at its links, which must be in the order in which they appear. Skips a link
 * whose text isn't found.
 */
export function splitAtLinks(sentence: string, links: readonly Link[]): readonly Part[] {
  const parts: Part[] = [];
  let end = 0;
  for (const link of links) {
    const start = sentence.indexOf(link.text, end);
    if (start === -1) continue;
    parts.push({ text: sentence.slice(end, start), start: end }, { ...link, start });
    end = start + link.text.length;
  }
  return [...parts, { text: sentence.slice(end), start: end }].filter(({ text }) => text);
}
