// Serves the app where there is no network. The build puts its name and files in.
const BUILD = 'app-__BUILD__';
const TEXTS = '__TEXTS__';
/** The app names its language in the worker's address; a phone keeps no other. */
const LANGUAGE = new URL(self.location.href).searchParams.get('language');
const FILES = [...'__FILES__', ...(TEXTS[LANGUAGE] ?? [])];
const APP = '/';
const PATIENCE = 3000;

const isAsset = (path) => path.startsWith('/assets/');

/** For a file that a release hasn't copied yet, many servers answer with the app's page. */
const isPage = (response) => /html/.test(response.headers.get('content-type'));

/** Of this build, or of one whose pages are still open. Earlier workers have kept the app's page for some. */
async function findKept(file) {
  const kept = (await caches.match(file, { cacheName: BUILD })) ?? (await caches.match(file));
  return kept && !isPage(kept) ? kept : undefined;
}

/**
 * A file's name changes with its content, so one that an earlier build has left needn't be fetched. While one
 * isn't there yet, the worker before this one stays.
 */
async function keep(cache, file) {
  const kept = isAsset(file) ? await findKept(file) : undefined;
  const response = kept ?? (await fetch(file, { cache: 'no-cache' }));
  if (!response.ok || (isAsset(file) && isPage(response))) throw new Error(`${file} isn't there`);
  await cache.put(file, response);
}

/** Browsers keep the page that came for a file, too. */
async function load(request) {
  const response = await fetch(request);
  return isPage(response) ? fetch(request, { cache: 'reload' }) : response;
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

/**
 * Pages of the build before this one may still be open, and load more of it: it is the last but one where a
 * release between them was taken back. After that this build may itself be older than others.
 */
async function activate() {
  const others = (await caches.keys()).filter((name) => name.startsWith('app-') && name !== BUILD);
  await Promise.all(others.slice(0, -2).map((build) => caches.delete(build)));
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
  else if (origin === self.location.origin && isAsset(pathname)) {
    event.respondWith(findKept(pathname).then((kept) => kept ?? load(request)));
  }
});
