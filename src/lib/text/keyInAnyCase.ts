type Entries = ReadonlyMap<string, unknown> | Readonly<Record<string, unknown>>;

const indexes = new WeakMap<Entries, ReadonlyMap<string, string>>();

const capitals = (name: string) => name.toUpperCase();

function indexOf(entries: Entries) {
  const known = indexes.get(entries);
  if (known) return known;
  const keys = entries instanceof Map ? [...entries.keys()] : Object.keys(entries);
  const index = new Map(keys.toReversed().map((key) => [capitals(key), key]));
  indexes.set(entries, index);
  return index;
}

/**
 * The key under which a name is found: itself, or else the first that has it in other letters, since links and
 * pairs say "STETH" of stETH. A name that isn't there stays as it is.
 */
export function keyInAnyCase(entries: Entries, name: string): string {
  const isThere = entries instanceof Map ? entries.has(name) : Object.hasOwn(entries, name);
  return isThere ? name : (indexOf(entries).get(capitals(name)) ?? name);
}
