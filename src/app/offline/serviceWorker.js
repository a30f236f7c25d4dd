// Serves the app where there is no network. The build puts its name and files in.
const BUILD = 'app-__BUILD__';
const TEXTS = '__TEXTS__';
/** The app names its language in the worker's address; a phone keeps no other. */
const LANGUAGE = new URL(self.location.href).searchParams.get('language');
const FILES = [...'__FILES__', ...(TEXTS[LANGUAGE] ?? [])];
const APP = '/';
const PATIENCE = 3000;

/**
 * A file's name changes with its content, so one that an earlier build has left needn't be fetched. For one
 * that isn't there yet, many servers answer with the app's page: then the worker before this one stays.
 */
async function keep(cache, file) {
  const isPage = !file.startsWith('/assets/');
  const kept = isPage ? null : await caches.match(file);
  if (kept) return cache.put(file, kept);
  const fresh = await fetch(file, { cache: 'no-cache' });
  const isHtml = /html/.test(fresh.headers.get('content-type'));
  if (!fresh.ok || (isHtml && !isPage)) throw new Error(`${file} isn't there`);
  await cache.put(file, fresh);
}

async function install() {
  const cache = await caches.open(BUILD);
  await Promise.all(FILES.map((file) => keep(cache, file)));
  const others = Object.values(TEXTS)
    .flat()
    .filter((file) => !FILES.includes(file));
  await Promise.all(others.map((file) => cache.delete(file)));
  await self.skipWaiting();
}

/** Pages of the build before this one may still be open, and load more of it. */
async function activate() {
  const builds = (await caches.keys()).filter((name) => name.startsWith('app-'));
  await Promise.all(builds.slice(0, -2).map((build) => caches.delete(build)));
  await self.registration.navigationPreload?.enable();
  await self.clients.claim();
}

/**
 * Always the newest page, unless the network is too slow for one. Whatever has none of its own is a
 * place in the app.
 */
async function openPage({ request, preloadResponse }) {
  const { pathname } = new URL(request.url);
  const name = FILES.includes(pathname) ? pathname : APP;
  // Without a network it fails, but in Firefox it brings an answer that says so.
  const fresh = Promise.resolve(preloadResponse).then((response) =>
    response && response.type !== 'error' ? response : fetch(request),
  );
  const kept = caches.open(BUILD).then((cache) => cache.match(name));
  const inTime = new Promise((resolve) => setTimeout(resolve, PATIENCE)).then(() => kept);
  const page = await Promise.race([fresh, inTime]).catch(() => kept);
  if (page?.status < 500) return page;
  // Nothing has come, or a gateway's own page instead of the app.
  return (await kept) ?? page ?? fresh;
}

self.addEventListener('install', (event) => event.waitUntil(install()));
self.addEventListener('activate', (event) => event.waitUntil(activate()));
self.addEventListener('fetch', (event) => {
  const { request } = event;
  const { origin, pathname } = new URL(request.url);
  if (request.mode === 'navigate') event.respondWith(openPage(event));
  else if (origin === self.location.origin && pathname.startsWith('/assets/')) {
    event.respondWith(caches.match(pathname).then((kept) => kept ?? fetch(request)));
  }
});
