import { everyRecord, type RecordSource } from './recordPages';

const MOST_SEARCHED = 500;
/** An exchange may give fewer on a page than it is asked for. */
const SIZES = { size: 100, leastSize: 10 };

/** For who looks for several records by their ids, each once: those that are among the latest few hundred. */
export async function findRecords<Item extends { readonly id: string }>(
  source: RecordSource<Item>,
  ids: readonly string[],
): Promise<readonly Item[]> {
  const found = new Map<string, Item>();
  if (ids.length === 0) return [];
  let searched = 0;
  for await (const item of everyRecord({ ...source, ...SIZES })) {
    if (ids.includes(item.id)) found.set(item.id, item);
    if (found.size === ids.length || ++searched === MOST_SEARCHED) break;
  }
  return [...found.values()];
}
