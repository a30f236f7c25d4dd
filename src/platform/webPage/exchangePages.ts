import { tryParseUrl } from '@/lib/text/tryParseUrl';
import { currentConfig, environmentRecord } from '../config';
import { isNativeShell } from '../shell';

const SUBDOMAINS = ['www', 'm'];

/**
 * Returns the origins of the exchange's own website, as configured in the build. Domains to which
 * the app switches later only provide data: their pages aren't trusted.
 */
export function exchangeOrigins(): ReadonlySet<string> {
  const { scheme, homeDomain } = environmentRecord(currentConfig().env);
  return new Set(
    SUBDOMAINS.map((subdomain) => originOf(`${scheme}://${subdomain}.${homeDomain}`) ?? ''),
  );
}

/**
 * Returns the origin of a web page, or null if the address is no web address or contains a user
 * name or password.
 */
export function originOf(address: string): string | null {
  const url = tryParseUrl(address);
  if (!url || !/^https?:$/.test(url.protocol) || url.username || url.password) return null;
  return url.origin;
}

/**
 * Returns whether a page belongs to the exchange. Only such pages may know the user and call the
 * app.
 */
export function isExchangePage(address: string): boolean {
  const origin = originOf(address);
  return origin !== null && exchangeOrigins().has(origin);
}

/**
 * Returns whether a page can be displayed inside the app. In a browser only the exchange's own
 * pages can, because most others refuse to be framed. Pages from the app's own origin can't,
 * because they could access the app.
 */
export const canOpenInApp = (address: string): boolean =>
  isNativeShell()
    ? originOf(address) !== null
    : isExchangePage(address) && originOf(address) !== location.origin;
