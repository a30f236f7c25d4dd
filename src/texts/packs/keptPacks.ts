import { readIntSetting, removeStored, writeIntSetting } from '@/platform/storage';
import type { LocaleTag } from '../locales';

export type Texts = Readonly<Record<string, string>>;

/** Of all texts that the app brings along; raised when they are newer than the published packs. */
export const BUILT_IN_VERSION = 1;

const DATABASE = 'tembix-texts';
const PACKS = 'packs';

/** Keeps a start without downloaded texts from opening the database. */
const versionKey = (locale: LocaleTag) => `texts_version_${locale}`;

export const keptVersion = (locale: LocaleTag) =>
  Math.max(BUILT_IN_VERSION, readIntSetting(versionKey(locale), 0));

const done = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

async function packs<T>(mode: IDBTransactionMode, use: (store: IDBObjectStore) => IDBRequest<T>) {
  const opening = indexedDB.open(DATABASE, 1);
  opening.onupgradeneeded = () => opening.result.createObjectStore(PACKS);
  const database = await done(opening);
  try {
    return await done(use(database.transaction(PACKS, mode).objectStore(PACKS)));
  } finally {
    database.close();
  }
}

/** The downloaded texts of a language, when they are newer than the app's own. */
export async function keptPack(locale: LocaleTag): Promise<Texts> {
  if (keptVersion(locale) <= BUILT_IN_VERSION) return {};
  const kept = await packs<Texts | undefined>('readonly', (store) => store.get(locale)).catch(
    () => undefined,
  );
  // Browsers may clear the database alone: then the pack is to be fetched again.
  if (!kept) removeStored(versionKey(locale));
  return kept ?? {};
}

export async function keepPack(locale: LocaleTag, version: number, texts: Texts): Promise<void> {
  await packs('readwrite', (store) => store.put(texts, locale));
  writeIntSetting(versionKey(locale), version);
}
