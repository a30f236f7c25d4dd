export interface Link {
  readonly text: string;
  readonly onClick: () => void;
}

interface Part extends Partial<Link> {
  readonly text: string;
  readonly start: number;
}

/** Cuts a sentence at the words that lead somewhere, in their order. A word that it lacks is left out. */
export function linkParts(sentence: string, links: readonly Link[]): readonly Part[] {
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
