type Entries = ReadonlyMap<string, unknown> | Readonly<Record<string, unknown>>;

const indexes = new WeakMap<Entries, ReadonlyMap<string, string>>();

const toUpperCase = (name: string) => name.toUpperCase();

function indexOf(entries: Entries) {
  const cached = indexes.get(entries);
  if (cached) return cached;
  const keys = entries instanceof Map ? [...entries.keys()] : Object.keys(entries);
  // Reversed, so that the first of several matching keys wins.
  const index = new Map(keys.toReversed().map((key) => [toUpperCase(key), key]));
  indexes.set(entries, index);
  return index;
}

/**
 * Returns the key for a name, even if its upper and lower case differ: links and pairs contain
 * "STETH" for stETH. An exact match comes first. If nothing matches, returns the name itself.
 */
export function findKeyIgnoringCase(entries: Entries, name: string): string {
  const exists = entries instanceof Map ? entries.has(name) : Object.hasOwn(entries, name);
  return exists ? name : (indexOf(entries).get(toUpperCase(name)) ?? name);
}
