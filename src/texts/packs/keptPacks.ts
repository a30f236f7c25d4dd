import { withinTime } from '@/lib/withinTime';
import { APP_VERSION } from '@/platform/config';
import { readIntSetting, removeStored, writeIntSetting } from '@/platform/storage';
import { done, inStore, keptDatabase } from '@/platform/storage/openDatabase';
import type { Texts } from '../builtInPack';
import type { LocaleTag } from '../locales';

/** Of all texts that the app brings along; raised when they are newer than the published packs. */
const BUILT_IN_VERSION = 1;

/** Downloaded texts were compared with those of one release; the next may ask for other variables. */
interface KeptPack {
  release: string;
  texts: Texts;
}

const PACKS = 'packs';
const database = keptDatabase('tembix-texts', [PACKS]);
/** A start waits for the answer, and some browsers never give one. */
const PATIENCE_MS = 1_000;

/** Keeps a start without downloaded texts from opening the database. */
const versionKey = (locale: LocaleTag) => `texts_version_${locale}`;

export const keptVersion = (locale: LocaleTag) =>
  Math.max(BUILT_IN_VERSION, readIntSetting(versionKey(locale), 0));

async function packs<T>(mode: IDBTransactionMode, use: (store: IDBObjectStore) => IDBRequest<T>) {
  return done(inStore(await database(), PACKS, mode, use));
}

/** The downloaded texts of a language, when they are newer than the app's own. */
export async function keptPack(locale: LocaleTag): Promise<Texts> {
  if (keptVersion(locale) <= BUILT_IN_VERSION) return {};
  const reading = packs<KeptPack | undefined>('readonly', (store) => store.get(locale));
  const kept = await withinTime(reading, PATIENCE_MS).catch(() => undefined);
  if (kept?.release === APP_VERSION) return kept.texts;
  // Of another release, or cleared by the browser: it is to be fetched again.
  removeStored(versionKey(locale));
  return {};
}

export async function keepPack(locale: LocaleTag, version: number, texts: Texts): Promise<void> {
  const pack: KeptPack = { release: APP_VERSION, texts };
  await packs('readwrite', (store) => store.put(pack, locale));
  writeIntSetting(versionKey(locale), version);
}
