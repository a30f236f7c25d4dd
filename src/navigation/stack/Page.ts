import { errorText, log } from '@/platform/log';
import { BackLayer } from '@/ui-kit/overlays/BackLayer';
import { ports } from '../ports';
import { matchRoute, type RouteMatch } from '../routes/matchRoute';
import { readArguments } from '../routes/PageRow';
import { routeTable } from '../routes/routeTable';
import type { Place } from './address';

/** The value that a page is closed with, for whoever opened it. */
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
  /** The view keeps what a page holds as long as its key stays. */
  readonly key: string;
  /** Names the page in the browser's history; going to a page anew makes a new visit of it. */
  readonly visit: string;
  readonly args: Readonly<Record<string, unknown>>;
  readonly openedAt: number;
  readonly result: PageResult;
  /** What the back gesture closes before the page. */
  readonly back: BackLayer;
  /** Where a guest was going when the sign-in page came between. */
  readonly continueTo: Destination | null;
}

interface Destination {
  readonly place: Place;
  readonly result: PageResult;
}

let pagesMade = 0;
const newVisit = () => `${Date.now().toString(36)}-${++pagesMade}`;

function makePage(
  match: RouteMatch,
  place: Place,
  result: PageResult,
  visit = newVisit(),
  continueTo: Destination | null = null,
): Page {
  return {
    ...match,
    location: place.location,
    extra: place.extra,
    args: readArguments(match.row, place.extra, match.params),
    key: visit,
    visit,
    openedAt: Date.now(),
    result,
    back: new BackLayer(),
    continueTo,
  };
}

const plainMatch = (path: '/login' | '/error') => ({ path, row: routeTable[path], params: {} });

/** Throws when the location names no page, or the page lacks an argument that it needs. */
function findPage(place: Place, result: PageResult, visit?: string): Page {
  const match = matchRoute(place.location);
  if (!match) throw new Error(`No page has the location ${place.location}`);
  // Before a guest is asked to sign in for it: a page that can't be shown isn't worth that.
  const page = makePage(match, place, result, visit);
  if (!match.row.signIn || ports().isSignedIn()) return page;
  const signIn = { location: '/login' };
  return makePage(plainMatch('/login'), signIn, createResult(), visit, { place, result });
}

/** A page can always be opened: where something is wrong with it, the error page says so. */
export function openPage(place: Place, result = createResult()): Page {
  try {
    return findPage(place, result);
  } catch (error) {
    log.error(errorText(error));
    return makePage(plainMatch('/error'), { location: place.location }, result);
  }
}

/** The page of an earlier visit or an address, or null when it can't be had. Only the app itself locks. */
export function reopenPage(place: Place, visit?: string): Page | null {
  try {
    const page = findPage(place, createResult(), visit);
    return page.row.staysOnTop ? null : page;
  } catch {
    return null;
  }
}
