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
 * Returns the key for a name, even if its upper and lower case differ: links and pairs contain
 * "STETH" for stETH. An exact match comes first. If nothing matches, returns the name itself.
 */
export function findKeyIgnoringCase(entries: Entries, name: string): string {
  const isThere = entries instanceof Map ? entries.has(name) : Object.hasOwn(entries, name);
  return isThere ? name : (indexOf(entries).get(capitals(name)) ?? name);
}
