import { describeError, log } from '@/platform/log';
import { BackLayer } from '@/ui-kit/overlays/BackLayer';
import { ports } from '../ports';
import { matchRoute, type RouteMatch } from '../routes/matchRoute';
import { readArguments } from '../routes/PageDefinition';
import { routeTable } from '../routes/routeTable';
import type { Place } from './pageUrl';

/** Passes the value that a page is closed with to the code that opened it. */
interface PageResult {
  readonly promise: Promise<unknown>;
  settle(value: unknown): void;
}

export function createResult(): PageResult {
  let settle: PageResult['settle'] = () => {};
  const promise = new Promise<unknown>((resolve) => {
    settle = resolve;
  });
  return { promise, settle };
}

export interface Page extends RouteMatch, Place {
  /** React key: the view keeps its state as long as the key stays the same. */
  readonly key: string;
  /**
   * ID of the page in the browser's history. `go` creates a new one, even if the view stays
   * mounted.
   */
  readonly visit: string;
  readonly args: Readonly<Record<string, unknown>>;
  readonly openedAt: number;
  readonly result: PageResult;
  /** Handlers that a back gesture calls before it closes the page. */
  readonly backLayer: BackLayer;
  /** For the sign-in page: the page that the user wanted to open, and gets after signing in. */
  readonly continueTo: Destination | null;
}

interface Destination {
  readonly place: Place;
  readonly result: PageResult;
}

let pageCount = 0;
const createVisitId = () => `${Date.now().toString(36)}-${++pageCount}`;

function makePage(
  match: RouteMatch,
  place: Place,
  result: PageResult,
  visit = createVisitId(),
  continueTo: Destination | null = null,
): Page {
  return {
    ...match,
    location: place.location,
    extra: place.extra,
    args: readArguments(match.definition, place.extra, match.params),
    key: visit,
    visit,
    openedAt: Date.now(),
    result,
    backLayer: new BackLayer(),
    continueTo,
  };
}

const plainMatch = (path: '/login' | '/error') => ({
  path,
  definition: routeTable[path],
  params: {},
});

/**
 * Returns the page, or the sign-in page if the user has to sign in first. Throws if no page has
 * this location, or if a required argument is missing.
 */
function findPage(place: Place, result: PageResult, visit?: string): Page {
  const match = matchRoute(place.location);
  if (!match) throw new Error(`No page has the location ${place.location}`);
  // Check the arguments before asking the user to sign in: without them, the page can't be
  // displayed anyway.
  const page = makePage(match, place, result, visit);
  if (!match.definition.signIn || ports().isSignedIn()) return page;
  const signIn = { location: '/login' };
  return makePage(plainMatch('/login'), signIn, createResult(), visit, { place, result });
}

/** Never throws: returns the error page if the location or its arguments are invalid. */
export function createPage(place: Place, result = createResult()): Page {
  try {
    return findPage(place, result);
  } catch (error) {
    log.error(`Opening a page failed: ${describeError(error)}`);
    return makePage(plainMatch('/error'), { location: place.location }, result);
  }
}

/**
 * Returns the page for a URL or a history entry, or null if it can't be opened. Excludes the lock
 * screen, which only the app itself may open.
 */
export function restorePage(place: Place, visit?: string): Page | null {
  try {
    const page = findPage(place, createResult(), visit);
    return page.definition.staysOnTop ? null : page;
  } catch {
    return null;
  }
}
