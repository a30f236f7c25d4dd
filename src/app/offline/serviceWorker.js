// Serves the app without a network. The build inserts its ID and its files.
const BUILD = 'app-__BUILD__';
const TEXTS = '__TEXTS__';
/** The app adds its language to the worker's URL. Only the texts of this language are cached. */
const LANGUAGE = new URL(self.location.href).searchParams.get('language');
const FILES = [...'__FILES__', ...(TEXTS[LANGUAGE] ?? [])];
const APP = '/';
const PAGE_TIMEOUT_MS = 3000;

const isAsset = (path) => path.startsWith('/assets/');

/** If a file hasn't been uploaded yet, many servers respond with the app's page instead. */
const isPage = (response) => /html/.test(response.headers.get('content-type'));

/**
 * Looks in the cache of this build first, then in the others, as their pages may still be open.
 * Ignores files in whose place an earlier worker has cached the app's page.
 */
async function findCached(file) {
  const cached = (await caches.match(file, { cacheName: BUILD })) ?? (await caches.match(file));
  return cached && !isPage(cached) ? cached : undefined;
}

/**
 * File names change with their content, so cached files of earlier builds can be reused. If a file
 * isn't on the server yet, the installation fails and the previous worker stays active.
 */
async function cacheFile(cache, file) {
  const cached = isAsset(file) ? await findCached(file) : undefined;
  const response = cached ?? (await fetch(file, { cache: 'no-cache' }));
  if (!response.ok || (isAsset(file) && isPage(response)))
    throw new Error(`Caching a file of the app failed: ${file}`);
  await cache.put(file, response);
}

/** Browsers cache the app's page, too, if the server sent it in place of a file. */
async function load(request) {
  const response = await fetch(request);
  return isPage(response) ? fetch(request, { cache: 'reload' }) : response;
}

async function install() {
  const cache = await caches.open(BUILD);
  await Promise.all(FILES.map((file) => cacheFile(cache, file)));
  const others = Object.values(TEXTS)
    .flat()
    .filter((file) => !FILES.includes(file));
  await Promise.all(others.map((file) => cache.delete(file)));
  await self.skipWaiting();
}

/**
 * Keeps the files of two other builds: pages of the previous build may still be open and load more
 * files. After a rollback, the previous build is only the second newest, and this build may be
 * older than both.
 */
async function activate() {
  const others = (await caches.keys()).filter((name) => name.startsWith('app-') && name !== BUILD);
  await Promise.all(others.slice(0, -2).map((build) => caches.delete(build)));
  await self.registration.navigationPreload?.enable();
  await self.clients.claim();
}

/**
 * Returns the newest page, or the cached one if the network is too slow. URLs without a page of
 * their own belong to the app.
 */
async function openPage({ request, preloadResponse }) {
  const { pathname } = new URL(request.url);
  const name = FILES.includes(pathname) ? pathname : APP;
  // Without a network the preload fails, but Firefox returns an error response instead.
  const fresh = Promise.resolve(preloadResponse).then((response) =>
    response && response.type !== 'error' ? response : fetch(request),
  );
  const cached = caches.open(BUILD).then((cache) => cache.match(name));
  const cachedAfterTimeout = new Promise((resolve) => setTimeout(resolve, PAGE_TIMEOUT_MS)).then(
    () => cached,
  );
  const page = await Promise.race([fresh, cachedAfterTimeout]).catch(() => cached);
  if (page?.status < 500) return page;
  // There is no response, or a gateway has sent its own error page.
  return (await cached) ?? page ?? fresh;
}

self.addEventListener('install', (event) => event.waitUntil(install()));
self.addEventListener('activate', (event) => event.waitUntil(activate()));
self.addEventListener('fetch', (event) => {
  const { request } = event;
  const { origin, pathname } = new URL(request.url);
  if (request.mode === 'navigate') event.respondWith(openPage(event));
  else if (origin === self.location.origin && isAsset(pathname)) {
    event.respondWith(findCached(pathname).then((cached) => cached ?? load(request)));
  }
});
