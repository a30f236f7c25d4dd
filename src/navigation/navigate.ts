import { log } from '@/platform/log';
import { MAIN_PATH, matchRoute } from './routes/matchRoute';
import type { AppLocation, PageExtra, PageReturnValue, PathOf } from './routes/routeTable';
import { createPage, createResult, type Page } from './stack/Page';
import { changePages, pageStack, pagesBelowLock, stackedPages, topPage } from './stack/pageStack';
import { type Place, parsePageUrl } from './stack/pageUrl';

export interface MoveOptions {
  readonly animated?: boolean;
  readonly isBack?: boolean;
}

/**
 * Makes `extra` required if the page has required arguments, and forbids it if the page has none.
 */
type ExtraInput<Extra> = keyof Extra extends never
  ? [extra?: undefined, options?: MoveOptions]
  : Record<never, never> extends Extra
    ? [extra?: Extra, options?: MoveOptions]
    : [extra: Extra, options?: MoveOptions];

type PushInput<L extends AppLocation> = ExtraInput<PageExtra<PathOf<L>>>;

/**
 * If the same location is opened twice within this time, by a double tap or by two simultaneous
 * responses, only one page opens.
 */
const SAME_TAP_MS = 500;

function isAt(page: Page, location: string): boolean {
  const match = matchRoute(location);
  return (
    match?.path === page.path &&
    Object.entries(match.params).every(([name, value]) => page.params[name] === value)
  );
}

const lastIndexAt = (location: string) =>
  pagesBelowLock().findLastIndex((page) => isAt(page, location));

function pushPage(location: string, extra: unknown, options?: MoveOptions): Promise<unknown> {
  log.debug(`location ------>${location}`);
  const pages = pagesBelowLock();
  const top = pages.at(-1);
  if (top?.location === location && Date.now() - top.openedAt < SAME_TAP_MS) {
    return top.result.promise;
  }
  const result = createResult();
  const page = createPage({ location, extra }, result);
  if (page.continueTo && top?.path === '/login') {
    // The sign-in page is already open, so only replace the page that follows it.
    top.continueTo?.result.settle(undefined);
    changePages([...pages.slice(0, -1), { ...top, continueTo: page.continueTo }]);
  } else {
    changePages([...pages, page], options);
  }
  return result.promise;
}

/** Opens a page on top. Resolves with the value that the page is closed with, or undefined. */
export function push<L extends AppLocation>(
  location: L,
  ...[extra, options]: PushInput<L>
): Promise<PageReturnValue<PathOf<L>> | undefined> {
  return pushPage(location, extra, options) as Promise<PageReturnValue<PathOf<L>> | undefined>;
}

/**
 * Opens a page by its URL, for example from the exchange's configuration: a path of the app such as
 * "/settings", with an optional query. Returns whether a page has this URL.
 */
export function openPageUrl(url: string): boolean {
  const { location, extra } = parsePageUrl(url);
  if (!matchRoute(location)) return false;
  pushPage(location, extra);
  return true;
}

/**
 * Closes all pages and opens this one. A main page that is already open stays mounted and only
 * switches its tab.
 */
export function go<L extends AppLocation>(location: L, ...[extra, options]: PushInput<L>) {
  log.debug(`go location ------>${location}`);
  const page = createPage({ location, extra });
  const bottom = pagesBelowLock()[0];
  const staysMounted = page.path === MAIN_PATH && bottom?.path === MAIN_PATH;
  const next = staysMounted ? { ...page, key: bottom.key, backLayer: bottom.backLayer } : page;
  changePages([next], options);
}

/** Replaces the top page. */
export function replace<L extends AppLocation>(location: L, ...[extra, options]: PushInput<L>) {
  log.debug(`location ------>${location}`);
  changePages([...pagesBelowLock().slice(0, -1), createPage({ location, extra })], options);
}

/**
 * Returns the same page with another location. It keeps its view and its entry in the browser's
 * history.
 */
function withPlace(page: Page, place: Place): Page {
  const { key, visit, backLayer, openedAt, result } = page;
  return { ...createPage(place, result), key, visit, backLayer, openedAt };
}

/**
 * Makes the top page show something else of the same kind, such as another symbol. The view stays
 * mounted and receives the new arguments, and the browser's URL is updated.
 */
export function updateTopPage<L extends AppLocation>(location: L, ...[extra]: PushInput<L>) {
  const pages = pagesBelowLock();
  const top = pages.at(-1);
  if (top) changePages([...pages.slice(0, -1), withPlace(top, { location, extra })]);
}

/**
 * Updates the location of a page to what it displays now, even if it is covered, so that a reload
 * restores it.
 */
export function updatePageLocation(key: string, location: AppLocation) {
  pageStack.setState(({ pages }) => ({
    pages: pages.map((page) => (page.key === key ? withPlace(page, { location }) : page)),
  }));
}

export function pushUnlessCurrent<L extends AppLocation>(
  location: L,
  ...[extra, options]: PushInput<L>
) {
  const top = topPage();
  if (!top || !isAt(top, location)) pushPage(location, extra, options);
}

export const canPopRoute = () => pagesBelowLock().length > 1;

export const topPageBelowLock = () => pagesBelowLock().at(-1);

export const currentLocation = () => topPage()?.location ?? '';

/** Resolves once no other page covers the page. Never resolves if the page is closed before. */
export function waitUntilOnTop(key: string): Promise<void> {
  return new Promise((resolve) => {
    const check = () => {
      const isCovered = topPage()?.key !== key;
      if (isCovered && stackedPages().some((page) => page.key === key)) return;
      stop();
      if (!isCovered) resolve();
    };
    const stop = pageStack.subscribe(check);
    check();
  });
}

/**
 * Closes a page, even if it is covered, and returns `value` to the code that opened it. The last
 * page can't be closed.
 */
export function closePage(key: string, value?: unknown, options?: MoveOptions): boolean {
  const pages = pagesBelowLock();
  const page = pages.find((other) => other.key === key);
  if (!page || pages.length === 1) return false;
  page.result.settle(value === undefined ? undefined : page.definition.returns?.(value));
  changePages(
    pages.filter((other) => other !== page),
    options,
  );
  return true;
}

/** Closes the top page. To close itself, a screen uses `usePage().close`. */
export const pop = (options?: MoveOptions) =>
  closePage(pagesBelowLock().at(-1)?.key ?? '', undefined, options);

/** Removes the lock screen. Nothing else can close it. */
export function closeLockScreen() {
  if (pagesBelowLock().length < stackedPages().length) {
    changePages(pagesBelowLock(), { animated: false, unlocks: true });
  }
}

const keepPages = (count: number) => {
  const pages = pagesBelowLock();
  const remaining = Math.max(count, 1);
  if (remaining < pages.length) changePages(pages.slice(0, remaining));
};

/** Goes back to the page with this location, or back by one page if it isn't open. */
export function popBackTo(location: AppLocation) {
  const index = lastIndexAt(location);
  keepPages(index === -1 ? pagesBelowLock().length - 1 : index + 1);
}

export function popUntilOrPush<L extends AppLocation>(
  location: L,
  ...[extra, options]: PushInput<L>
) {
  const index = lastIndexAt(location);
  if (index === -1) pushPage(location, extra, options);
  else keepPages(index + 1);
}

export const isPageOpen = (location: AppLocation) => lastIndexAt(location) !== -1;

/**
 * Leaves a flow of pages: closes the first one, which has this location, and everything above it.
 */
export function returnToPageBefore(location: AppLocation) {
  const index = lastIndexAt(location);
  if (index > 0) keepPages(index);
  else go('/');
}
