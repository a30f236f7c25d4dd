export type SectionRow<Item> = { readonly letter: string } | { readonly item: Item };

/** The rows of a list with a heading before each letter; within a letter the order stays. */
export function groupByLetter<Item>(items: readonly Item[], nameOf: (item: Item) => string) {
  const groups = new Map<string, Item[]>();
  for (const item of items) {
    const letter = [...nameOf(item).trim().toUpperCase()][0];
    if (letter === undefined) continue;
    const group = groups.get(letter);
    if (group) group.push(item);
    else groups.set(letter, [item]);
  }
  const letters = [...groups.keys()].sort();
  const rows = letters.flatMap((letter): SectionRow<Item>[] => [
    { letter },
    ...(groups.get(letter) ?? []).map((item) => ({ item })),
  ]);
  return { letters, rows };
}
