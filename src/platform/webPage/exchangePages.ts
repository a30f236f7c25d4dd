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
 * Returns the origin of a web page, or null if the text is no HTTP URL, or if it contains a user
 * name or password.
 */
export function originOf(text: string): string | null {
  const url = tryParseUrl(text);
  if (!url || !/^https?:$/.test(url.protocol) || url.username || url.password) return null;
  return url.origin;
}

/**
 * Returns whether a page belongs to the exchange. Only such pages may know the user and call the
 * app.
 */
export function isExchangePage(url: string): boolean {
  const origin = originOf(url);
  return origin !== null && exchangeOrigins().has(origin);
}

/**
 * Returns whether a page can be displayed inside the app. In a browser only the exchange's own
 * pages can, because most others refuse to be framed. Pages from the app's own origin can't,
 * because they could access the app.
 */
export const canOpenInApp = (url: string): boolean =>
  isNativeShell()
    ? originOf(url) !== null
    : isExchangePage(url) && originOf(url) !== location.origin;
