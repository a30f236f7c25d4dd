import { urlOf } from '@/lib/text/urlOf';
import { currentConfig, environmentRecord } from '../config';
import { isNativeShell } from '../shell';

const HOSTS = ['www', 'm'];

/**
 * The exchange's own web site, as it was known when the app was built: a domain that was found later
 * serves the exchange's data, but proves nothing about its pages.
 */
export function ownOrigins(): ReadonlySet<string> {
  const { scheme, homeDomain } = environmentRecord(currentConfig().env);
  return new Set(HOSTS.map((host) => originOf(`${scheme}://${host}.${homeDomain}`) ?? ''));
}

/** The origin of a web page; null for what is none, and for addresses that name a user. */
export function originOf(address: string): string | null {
  const url = urlOf(address);
  if (!url || !/^https?:$/.test(url.protocol) || url.username || url.password) return null;
  return url.origin;
}

/** Own pages may know the user, and ask the app for things. All others get nothing. */
export function isOwnPage(address: string): boolean {
  const origin = originOf(address);
  return origin !== null && ownOrigins().has(origin);
}

/**
 * Most pages refuse to stand in a frame, so a browser shows only own ones there; and none from where
 * the app itself comes, as nothing would keep that apart from it.
 */
export const opensInApp = (address: string): boolean =>
  isNativeShell()
    ? originOf(address) !== null
    : isOwnPage(address) && originOf(address) !== location.origin;
