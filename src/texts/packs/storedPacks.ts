import { withTimeout } from '@/lib/withTimeout';
import { APP_VERSION } from '@/platform/config';
import { readIntSetting, removeStored, writeIntSetting } from '@/platform/storage';
import { lazyDatabase, requestResult, runTransaction } from '@/platform/storage/openDatabase';
import type { Texts } from '../loadBuiltInTexts';
import type { LocaleTag } from '../locales';

/** Version of the built-in texts. Increase it when they are newer than the published packs. */
const BUILT_IN_VERSION = 1;

/**
 * Downloaded texts. They fit only the `release` of the app that has checked them, because another
 * one may use other variables.
 */
interface StoredPack {
  release: string;
  texts: Texts;
}

const PACKS = 'packs';
const database = lazyDatabase('tembix-texts', [PACKS]);
/** Start-up waits for the database, which never responds in some browsers. */
const TIMEOUT_MS = 1_000;

/**
 * Storage key of the downloaded version. If it isn't set, start-up doesn't have to open the
 * database.
 */
const versionKey = (locale: LocaleTag) => `texts_version_${locale}`;

export const localPackVersion = (locale: LocaleTag) =>
  Math.max(BUILT_IN_VERSION, readIntSetting(versionKey(locale), 0));

async function requestPacks<T>(
  mode: IDBTransactionMode,
  use: (store: IDBObjectStore) => IDBRequest<T>,
) {
  return requestResult(runTransaction(await database(), PACKS, mode, use));
}

/**
 * Returns the downloaded texts of a language if they are newer than the built-in ones, or else
 * none.
 */
export async function loadStoredPack(locale: LocaleTag): Promise<Texts> {
  if (localPackVersion(locale) <= BUILT_IN_VERSION) return {};
  const reading = requestPacks<StoredPack | undefined>('readonly', (store) => store.get(locale));
  const storedPack = await withTimeout(reading, TIMEOUT_MS).catch(() => undefined);
  if (storedPack?.release === APP_VERSION) return storedPack.texts;
  // Downloaded by another release, or deleted by the browser. Download them again.
  removeStored(versionKey(locale));
  return {};
}

export async function storePack(locale: LocaleTag, version: number, texts: Texts): Promise<void> {
  const pack: StoredPack = { release: APP_VERSION, texts };
  await requestPacks('readwrite', (store) => store.put(pack, locale));
  writeIntSetting(versionKey(locale), version);
}
