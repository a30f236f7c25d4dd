import { matchRoute } from '../routes/matchRoute';

export interface Place {
  readonly location: string;
  readonly extra?: unknown;
}

/** The address of a page: its location, with the arguments that may stand there. */
export function addressOf({ location, extra }: Place): string {
  if (!matchRoute(location)?.row.inAddress || typeof extra !== 'object' || !extra) return location;
  const given = Object.entries(extra).filter(([, value]) => value !== undefined && value !== null);
  const query = new URLSearchParams(given.map(([name, value]) => [name, String(value)])).toString();
  return query ? `${location}?${query}` : location;
}

/** Reads an address that comes from outside or from an earlier visit. */
export function placeOf(address: string): Place {
  const [location = '', query = ''] = address.split(/[?#]/);
  if (!matchRoute(location)?.row.inAddress) return { location };
  return { location, extra: Object.fromEntries(new URLSearchParams(query)) };
}
