/** Items with equal values stay as they were. */
export function rankBy<Item>(
  items: readonly Item[],
  worthOf: (item: Item) => number | string,
  direction: 'Ascending' | 'Descending',
): Item[] {
  // Flips the comparison: for worths 3 and 5, descending puts 5 first.
  const sign = direction === 'Ascending' ? 1 : -1;
  // `map` creates a new array, so sorting leaves `items` untouched, and `worthOf` runs once per
  // item.
  return items
    .map((item) => ({ item, worth: worthOf(item) }))
    .sort((one, other) => {
      if (one.worth === other.worth) return 0;
      return one.worth > other.worth ? sign : -sign;
    })
    .map(({ item }) => item);
}
