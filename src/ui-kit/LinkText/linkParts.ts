export interface LinkPart {
  readonly text: string;
  readonly onClick: () => void;
}

/** Cuts a sentence at the words that lead somewhere, in their order. A word that it lacks is left out. */
export function linkParts(
  sentence: string,
  links: readonly LinkPart[],
): readonly (string | LinkPart)[] {
  const parts: (string | LinkPart)[] = [];
  let end = 0;
  for (const link of links) {
    const start = link.text ? sentence.indexOf(link.text, end) : -1;
    if (start === -1) continue;
    parts.push(sentence.slice(end, start), link);
    end = start + link.text.length;
  }
  return [...parts, sentence.slice(end)].filter((part) => part !== '');
}
