/*
 * Finds the page for a location by comparing text with the keys of the route table. Paths with a
 * colon are split into segments once, on import; a lookup then tries the main page's short forms,
 * those patterns and last an exact key. Parameter values are returned as they stand in the
 * location, still unchecked.
 */
import type { PageDefinition } from './PageDefinition';
import { type RoutePath, routeTable } from './routeTable';

export const MAIN_PATH = '/main/:pageIndex/:timestamp';

export interface RouteMatch {
  readonly path: RoutePath;
  readonly definition: PageDefinition;
  readonly params: Readonly<Record<string, string>>;
}

const table: Readonly<Record<RoutePath, PageDefinition>> = routeTable;
const isPath = (text: string): text is RoutePath => Object.hasOwn(table, text);

const paths = Object.keys(table).filter(isPath);
const patterns = paths
  .filter((path) => path.includes(':'))
  .map((path) => ({ path, segments: path.split('/') }));

function paramsOf(segments: readonly string[], location: string) {
  const parts = location.split('/');
  if (parts.length !== segments.length) return null;
  const params: Record<string, string> = {};
  // For "/coinKline/spot" the empty first parts match, then "coinKline", and the result is {
  // symbolType: 'spot' }.
  for (const [index, segment] of segments.entries()) {
    const value = parts[index] ?? '';
    if (segment.startsWith(':')) params[segment.slice(1)] = value;
    else if (segment !== value) return null;
  }
  return params;
}

/** Returns the page with this location, or null. Ignores the query. */
export function matchRoute(location: string): RouteMatch | null {
  // Turns "/themes/?a=1" into "/themes"; the lookbehind keeps a lone "/" from becoming empty.
  const pathname = location.replace(/[?#].*$/s, '').replace(/(?<=.)\/+$/, '');
  if (pathname === '/' || pathname === '/main') {
    return { path: MAIN_PATH, definition: table[MAIN_PATH], params: {} };
  }
  for (const { path, segments } of patterns) {
    const params = paramsOf(segments, pathname);
    if (params) return { path, definition: table[path], params };
  }
  return isPath(pathname) ? { path: pathname, definition: table[pathname], params: {} } : null;
}
