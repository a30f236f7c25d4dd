import type { Reader } from '@/lib/read';
import { matchRoute } from '../routes/matchRoute';

export interface Place {
  readonly location: string;
  readonly extra?: unknown;
}

/** Returns the names of the arguments that the address may contain. */
function namesInAddress(location: string): readonly string[] {
  const definition = matchRoute(location)?.definition;
  return definition?.inAddress ? Object.keys({ ...definition.needs, ...definition.takes }) : [];
}

export function pageAddressOf({ location, extra }: Place): string {
  const values = new Map(Object.entries(extra ?? {}));
  const query = new URLSearchParams();
  for (const name of namesInAddress(location)) {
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

/** Old addresses that links still contain, with the current ones. */
const REDIRECTS = new Map([
  ['/futures/historyOrderDetail', '/futures/history?tab=history'],
  ['/baseKlineMore', '/coinKline/spot'],
]);

/**
 * Reads an address from a link or an earlier visit. Leaves out optional arguments that are invalid.
 */
export function parsePageAddress(requested: string): Place {
  const address = REDIRECTS.get(requested.split(/[?#]/)[0] ?? '') ?? requested;
  const [location = '', query = ''] = address.split(/[?#]/);
  const parameters = new URLSearchParams(query);
  const takes = matchRoute(location)?.definition.takes ?? {};
  const names = namesInAddress(location).filter((name) => {
    const read = takes[name];
    return parameters.has(name) && (!read || canRead(read, parameters.get(name)));
  });
  if (!names.length) return { location };
  return { location, extra: Object.fromEntries(names.map((name) => [name, parameters.get(name)])) };
}
