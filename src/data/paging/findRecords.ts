import { everyRecord, type RecordSource } from './pagedRecordsQuery';

const MAX_SEARCHED_RECORDS = 500;
/** The exchange may return smaller pages than requested. */
const SIZES = { size: 100, minFullSize: 10 };

/**
 * Returns the records with these IDs, without duplicates, if they are among the latest few hundred.
 */
export async function findRecords<Item extends { readonly id: string }>(
  source: RecordSource<Item>,
  ids: readonly string[],
): Promise<readonly Item[]> {
  const found = new Map<string, Item>();
  if (ids.length === 0) return [];
  let searched = 0;
  for await (const item of everyRecord({ ...source, ...SIZES })) {
    if (ids.includes(item.id)) found.set(item.id, item);
    if (found.size === ids.length || ++searched === MAX_SEARCHED_RECORDS) break;
  }
  return [...found.values()];
}
