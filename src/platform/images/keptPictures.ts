import { DAY } from '@/lib/dates';
import { fetchAnywhere } from '../fetchAnywhere';
import { errorText, log } from '../log';
import { isNativeShell } from '../shell';

const STORES = {
  avatar: { name: 'avatarCache', days: 180, most: 400 },
  coin: { name: 'coinCache', days: 180, most: 2000 },
  other: { name: 'libCachedImageData', days: 30, most: 1600 },
};

export type PictureStore = keyof typeof STORES;

/** A phone whose connection has died in its sleep would wait for minutes. */
const TIME_LIMIT_MS = 60_000;

const KEPT_AT = 'x-kept-at';
const MOST_SHOWN = 500;

const stores = new Map<PictureStore, Promise<Cache | null>>();
/** The pictures of this run and the addresses that the page shows them by, the latest last. */
const shown = new Map<string, string>();
const waiting = new Map<string, Set<() => void>>();
/** Hosts that let a page show their pictures, but not read them. */
const unreadable = new Set<string>();

/** Counting thousands of entries takes time, so it is done once in a run. */
async function openStore(kind: PictureStore): Promise<Cache | null> {
  const { name, most } = STORES[kind];
  try {
    const store = await caches.open(name);
    const sources = await store.keys();
    await Promise.all(sources.slice(0, -most).map((oldest) => store.delete(oldest)));
    return store;
  } catch (error) {
    log.warning(`pictures are not kept: ${errorText(error)}`);
    return null;
  }
}

function storeOf(kind: PictureStore): Promise<Cache | null> {
  const store = stores.get(kind) ?? openStore(kind);
  stores.set(kind, store);
  return store;
}

async function download(source: string): Promise<Blob | null> {
  const { host } = new URL(source);
  if (unreadable.has(host)) return null;
  const signal = AbortSignal.timeout(TIME_LIMIT_MS);
  try {
    const answer = await fetchAnywhere(source, { credentials: 'omit', signal });
    const picture = await answer.blob();
    if (!answer.ok) return null;
    // Some hosts send a drawing as a text, which no page draws.
    if (source.endsWith('.svg')) return picture.slice(0, picture.size, 'image/svg+xml');
    return picture.type.startsWith('image/') ? picture : null;
  } catch {
    // What takes too long can be read all the same.
    if (!signal.aborted && navigator.onLine && !isNativeShell()) unreadable.add(host);
    return null;
  }
}

/** None where the page has to show it from its own address. */
async function find(source: string, kind: PictureStore): Promise<Blob | null> {
  const store = await storeOf(kind);
  if (!store) return null;
  const kept = await store.match(source);
  const age = Date.now() - Number(kept?.headers.get(KEPT_AT));
  if (kept && age < STORES[kind].days * DAY) return kept.blob();
  const picture = await download(source);
  // An old picture is better than none.
  if (!picture) return kept ? kept.blob() : null;
  const headers = { 'content-type': picture.type, [KEPT_AT]: String(Date.now()) };
  await store.put(source, new Response(picture, { headers }));
  return picture;
}

async function load(source: string, kind: PictureStore) {
  const picture = await find(source, kind).catch(() => null);
  shown.set(source, picture ? URL.createObjectURL(picture) : source);
  for (const [oldest, address] of [...shown].slice(0, -MOST_SHOWN)) {
    shown.delete(oldest);
    URL.revokeObjectURL(address);
  }
  const listeners = waiting.get(source) ?? [];
  waiting.delete(source);
  for (const listener of listeners) listener();
}

/** When a user leaves the phone: faces, and what the exchange has shown him. Signs of coins are everybody's. */
export async function forgetPictures() {
  const kinds: readonly PictureStore[] = ['avatar', 'other'];
  for (const kind of kinds) stores.delete(kind);
  await Promise.all(kinds.map((kind) => globalThis.caches?.delete(STORES[kind].name))).catch(
    () => {},
  );
}

/** What a page shows a picture of the web by; nothing until `watchPicture` has told. */
export const pictureAddress = (source: string): string | undefined => shown.get(source);

/** For a picture that can't be shown: whoever watches it next gets it anew. */
export async function forgetPicture(source: string, kind: PictureStore) {
  if (!shown.delete(source)) return;
  const store = await storeOf(kind);
  await store?.delete(source);
}

/** Gets a picture from the device, or from the web for the next time. Answers how to stop listening. */
export function watchPicture(source: string, kind: PictureStore, listener: () => void) {
  if (shown.has(source)) return () => {};
  const listeners = waiting.get(source) ?? new Set();
  if (!waiting.has(source)) void load(source, kind);
  waiting.set(source, listeners.add(listener));
  return () => void listeners.delete(listener);
}
