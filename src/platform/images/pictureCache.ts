import { DAY } from '@/lib/dates';
import { fetchCrossOrigin } from '../fetchCrossOrigin';
import { describeError, log } from '../log';
import { isNativeShell } from '../shell';

const STORES = {
  avatar: { name: 'avatarCache', days: 180, maxEntries: 400 },
  coin: { name: 'coinCache', days: 180, maxEntries: 2000 },
  other: { name: 'libCachedImageData', days: 30, maxEntries: 1600 },
};

export type PictureStore = keyof typeof STORES;

/**
 * Timeout for a download. A phone that was asleep may have a dead connection, and would otherwise
 * wait for minutes.
 */
const TIMEOUT_MS = 60_000;

const CACHED_AT_HEADER = 'x-kept-at';
const MAX_DISPLAY_URLS = 500;

const stores = new Map<PictureStore, Promise<Cache | null>>();
/**
 * Maps the source of each picture to the URL from which the page displays it. Only pictures that
 * were loaded since start-up, oldest first.
 */
const displayUrls = new Map<string, string>();
const listenersBySource = new Map<string, Set<() => void>>();
/** Hosts whose pictures a page may display, but not download (CORS). */
const displayOnlyHosts = new Set<string>();

/**
 * Deletes the oldest pictures if there are too many. Done only once per start, because counting
 * thousands of entries takes time.
 */
async function openStore(kind: PictureStore): Promise<Cache | null> {
  const { name, maxEntries } = STORES[kind];
  try {
    const store = await caches.open(name);
    const sources = await store.keys();
    await Promise.all(sources.slice(0, -maxEntries).map((oldest) => store.delete(oldest)));
    return store;
  } catch (error) {
    log.warning(`Opening the picture cache failed: ${describeError(error)}`);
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
  if (displayOnlyHosts.has(host)) return null;
  const signal = AbortSignal.timeout(TIMEOUT_MS);
  try {
    const response = await fetchCrossOrigin(source, { credentials: 'omit', signal });
    const picture = await response.blob();
    if (!response.ok) return null;
    // Some hosts send SVG files as plain text, which browsers don't display.
    if (source.endsWith('.svg')) return picture.slice(0, picture.size, 'image/svg+xml');
    return picture.type.startsWith('image/') ? picture : null;
  } catch {
    // A timeout doesn't mean that the host forbids downloads.
    if (!signal.aborted && navigator.onLine && !isNativeShell()) displayOnlyHosts.add(host);
    return null;
  }
}

/** Returns null if the page has to display the picture from its original URL. */
async function find(source: string, kind: PictureStore): Promise<Blob | null> {
  const store = await storeOf(kind);
  if (!store) return null;
  const cached = await store.match(source);
  const age = Date.now() - Number(cached?.headers.get(CACHED_AT_HEADER));
  if (cached && age < STORES[kind].days * DAY) return cached.blob();
  const picture = await download(source);
  // An outdated picture is better than none.
  if (!picture) return cached ? cached.blob() : null;
  const headers = { 'content-type': picture.type, [CACHED_AT_HEADER]: String(Date.now()) };
  await store.put(source, new Response(picture, { headers }));
  return picture;
}

async function load(source: string, kind: PictureStore) {
  const picture = await find(source, kind).catch(() => null);
  displayUrls.set(source, picture ? URL.createObjectURL(picture) : source);
  for (const [oldest, displayUrl] of [...displayUrls].slice(0, -MAX_DISPLAY_URLS)) {
    displayUrls.delete(oldest);
    URL.revokeObjectURL(displayUrl);
  }
  const listeners = listenersBySource.get(source) ?? [];
  listenersBySource.delete(source);
  for (const listener of listeners) listener();
}

/**
 * Deletes avatars and the pictures that the exchange has shown the user, when an account is removed
 * from the device. Coin icons stay, because they are the same for every user.
 */
export async function deleteUserPictures() {
  const kinds: readonly PictureStore[] = ['avatar', 'other'];
  for (const kind of kinds) stores.delete(kind);
  await Promise.all(kinds.map(async (kind) => globalThis.caches?.delete(STORES[kind].name))).catch(
    () => {},
  );
}

/**
 * Returns the URL from which the page can display a picture from the web. Undefined until
 * `loadPicture` has called its listener.
 */
export const cachedPictureUrl = (source: string): string | undefined => displayUrls.get(source);

/** Deletes a picture that can't be displayed. The next call of `loadPicture` loads it again. */
export async function deleteCachedPicture(source: string, kind: PictureStore) {
  const displayUrl = displayUrls.get(source);
  if (!displayUrl) return;
  displayUrls.delete(source);
  URL.revokeObjectURL(displayUrl);
  const store = await storeOf(kind);
  await store?.delete(source);
}

/**
 * Loads a picture from the cache or the web, and calls the listener once it is available. Does
 * nothing if it is available already. Returns the function that removes the listener.
 */
export function loadPicture(source: string, kind: PictureStore, listener: () => void) {
  if (displayUrls.has(source)) return () => {};
  const listeners = listenersBySource.get(source) ?? new Set();
  if (!listenersBySource.has(source)) void load(source, kind);
  listenersBySource.set(source, listeners.add(listener));
  return () => void listeners.delete(listener);
}
