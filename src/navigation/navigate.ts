import { log } from '@/platform/log';
import { MAIN_PATH, matchRoute } from './routes/matchRoute';
import type { AppLocation, PageAnswer, PageExtra, PathOf } from './routes/routeTable';
import { type Place, placeOf } from './stack/address';
import { createResult, openPage, type Page } from './stack/Page';
import { changePages, openPages, pageStack, stackedPages, topPage } from './stack/pageStack';

export interface MoveOptions {
  readonly animated?: boolean;
  readonly isBack?: boolean;
}

/** A page without arguments takes none, and one that needs some must be given them. */
type ExtraInput<Extra> = keyof Extra extends never
  ? [extra?: undefined, options?: MoveOptions]
  : Record<never, never> extends Extra
    ? [extra?: Extra, options?: MoveOptions]
    : [extra: Extra, options?: MoveOptions];

type PushInput<L extends AppLocation> = ExtraInput<PageExtra<PathOf<L>>>;

/** Two taps, or two answers that arrive together, open one page. */
const SAME_TAP_MS = 500;

function isAt(page: Page, location: string): boolean {
  const place = matchRoute(location);
  return (
    place?.path === page.path &&
    Object.entries(place.params).every(([name, value]) => page.params[name] === value)
  );
}

const lastIndexAt = (location: string) => openPages().findLastIndex((page) => isAt(page, location));

function pushPage(location: string, extra: unknown, options?: MoveOptions): Promise<unknown> {
  log.debug(`location ------>${location}`);
  const pages = openPages();
  const top = pages.at(-1);
  if (top?.location === location && Date.now() - top.openedAt < SAME_TAP_MS) {
    return top.result.promise;
  }
  const result = createResult();
  const page = openPage({ location, extra }, result);
  if (page.continueTo && top?.path === '/login') {
    // The guest is asked to sign in already: only where that leads to is new.
    top.continueTo?.result.settle(undefined);
    changePages([...pages.slice(0, -1), { ...top, continueTo: page.continueTo }]);
  } else {
    changePages([...pages, page], options);
  }
  return result.promise;
}

/** Opens a page on top; ends with what the page answers, or undefined. */
export function push<L extends AppLocation>(
  location: L,
  ...[extra, options]: PushInput<L>
): Promise<PageAnswer<PathOf<L>> | undefined> {
  return pushPage(location, extra, options) as Promise<PageAnswer<PathOf<L>> | undefined>;
}

/** For a location that was sent as text, by the exchange's configuration say. Answers whether it names a page. */
export function openAddress(address: string): boolean {
  const { location, extra } = placeOf(address);
  if (!matchRoute(location)) return false;
  pushPage(location, extra);
  return true;
}

/** Leaves all pages for this one. The tab page stays as it is and is only told which tab to show. */
export function go<L extends AppLocation>(location: L, ...[extra, options]: PushInput<L>) {
  log.debug(`go location ------>${location}`);
  const page = openPage({ location, extra });
  const bottom = openPages()[0];
  const staysMounted = page.path === MAIN_PATH && bottom?.path === MAIN_PATH;
  const next = staysMounted ? { ...page, key: bottom.key, back: bottom.back } : page;
  changePages([next], options);
}

/** Opens a page in place of the top one. */
export function replace<L extends AppLocation>(location: L, ...[extra, options]: PushInput<L>) {
  log.debug(`location ------>${location}`);
  changePages([...openPages().slice(0, -1), openPage({ location, extra })], options);
}

/** The view, and the place in the browser's history, stay those of the page. */
function readdressed(page: Page, place: Place): Page {
  const { key, visit, back, openedAt, result } = page;
  return { ...openPage(place, result), key, visit, back, openedAt };
}

/**
 * Lets the top page show something else of its kind, such as another symbol. Its view stays and is
 * given the new arguments; the address follows.
 */
export function retargetPage<L extends AppLocation>(location: L, ...[extra]: PushInput<L>) {
  const pages = openPages();
  const top = pages.at(-1);
  if (top) changePages([...pages.slice(0, -1), readdressed(top, { location, extra })]);
}

/** Notes what a page shows by now, wherever it lies, so that a reload comes back to that. */
export function noteLocation(key: string, location: AppLocation) {
  pageStack.setState(({ pages }) => ({
    pages: pages.map((page) => (page.key === key ? readdressed(page, { location }) : page)),
  }));
}

export function pushUnlessCurrent<L extends AppLocation>(
  location: L,
  ...[extra, options]: PushInput<L>
) {
  const top = topPage();
  if (!top || !isAt(top, location)) pushPage(location, extra, options);
}

export const canPopRoute = () => openPages().length > 1;

/** What the user is at, also while the lock lies over it. */
export const pageInFront = () => openPages().at(-1);

export const currentLocation = () => topPage()?.location ?? '';

/** Ends once nothing lies over the page; never, if it is closed before. */
export function untilOnTop(key: string): Promise<void> {
  return new Promise((resolve) => {
    const look = () => {
      const isCovered = topPage()?.key !== key;
      if (isCovered && stackedPages().some((page) => page.key === key)) return;
      stop();
      if (!isCovered) resolve();
    };
    const stop = pageStack.subscribe(look);
    look();
  });
}

/** Closes a page wherever it lies, with the value that its opener waits for. The last page stays. */
export function closePage(key: string, value?: unknown, options?: MoveOptions): boolean {
  const pages = openPages();
  const page = pages.find((other) => other.key === key);
  if (!page || pages.length === 1) return false;
  page.result.settle(value === undefined ? undefined : page.row.answers?.(value));
  changePages(
    pages.filter((other) => other !== page),
    options,
  );
  return true;
}

/** Closes the top page; a screen closes itself with `usePage().close`. */
export const pop = (options?: MoveOptions) =>
  closePage(openPages().at(-1)?.key ?? '', undefined, options);

/** Takes the lock away; nothing else does. */
export function unlockPages() {
  if (openPages().length < stackedPages().length) {
    changePages(openPages(), { animated: false, unlocks: true });
  }
}

const keepPages = (count: number) => {
  const pages = openPages();
  const kept = Math.max(count, 1);
  if (kept < pages.length) changePages(pages.slice(0, kept));
};

/** Goes back to the page of a location; one page back when none has it. */
export function popBackTo(location: AppLocation) {
  const index = lastIndexAt(location);
  keepPages(index === -1 ? openPages().length - 1 : index + 1);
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

/** Leaves a flow: its first page and everything above it close. */
export function returnToPageBefore(location: AppLocation) {
  const index = lastIndexAt(location);
  if (index > 0) keepPages(index);
  else go('/');
}
