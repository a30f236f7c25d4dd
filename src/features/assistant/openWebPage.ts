import { urlOf } from '@/lib/text/urlOf';
import { openExternalLink } from '@/platform/externalLink';

/**
 * Where the assistant's links lead: to web pages outside the app. Its own pages move money, and what a
 * stranger may have written leads to none of them.
 */
export function openWebPage(address: string) {
  const url = urlOf(address);
  const isWebPage =
    url !== null && /^https?:$/.test(url.protocol) && url.origin !== location.origin;
  if (isWebPage) void openExternalLink(url.href);
}
