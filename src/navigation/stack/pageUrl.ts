import type { Reader } from '@/lib/read';
import { matchRoute } from '../routes/matchRoute';

/** Page to open: its path without a query, and the arguments for its screen. */
export interface Place {
  readonly location: string;
  readonly extra?: unknown;
}

/** Returns the names of the arguments that the URL may contain. */
function argumentNamesInUrl(location: string): readonly string[] {
  const definition = matchRoute(location)?.definition;
  return definition?.argumentsInUrl
    ? Object.keys({ ...definition.needs, ...definition.takes })
    : [];
}

export function pageUrlOf({ location, extra }: Place): string {
  const values = new Map(Object.entries(extra ?? {}));
  const query = new URLSearchParams();
  for (const name of argumentNamesInUrl(location)) {
    const value = values.get(name);
    // Records can only be passed by another page.
    if (['string', 'number', 'boolean'].includes(typeof value)) query.set(name, String(value));
  }
  return query.size ? `${location}?${query}` : location;
}

function canRead(read: Reader<unknown>, value: unknown): boolean {
  try {
    read(value);
    return true;
  } catch {
    return false;
  }
}

/** Outdated URLs that links still contain, with the current ones. */
const REDIRECTS = new Map([
  ['/futures/historyOrderDetail', '/futures/history?tab=history'],
  ['/baseKlineMore', '/coinKline/spot'],
]);

/**
 * Reads a URL from a link or from the browser's history. Leaves out optional arguments that are
 * invalid.
 */
export function parsePageUrl(requestedUrl: string): Place {
  const url = REDIRECTS.get(requestedUrl.split(/[?#]/)[0] ?? '') ?? requestedUrl;
  const [location = '', query = ''] = url.split(/[?#]/);
  const parameters = new URLSearchParams(query);
  const takes = matchRoute(location)?.definition.takes ?? {};
  const names = argumentNamesInUrl(location).filter((name) => {
    const read = takes[name];
    return parameters.has(name) && (!read || canRead(read, parameters.get(name)));
  });
  if (!names.length) return { location };
  return { location, extra: Object.fromEntries(names.map((name) => [name, parameters.get(name)])) };
}
