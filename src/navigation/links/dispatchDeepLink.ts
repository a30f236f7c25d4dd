import { tryParseUrl } from '@/lib/text/tryParseUrl';
import { openExternalLink } from '@/platform/externalLink';
import { log } from '@/platform/log';
import { canOpenInApp, isExchangePage } from '@/platform/webPage';
import { openPageUrl, push } from '../navigate';
import { openActionLink } from './openActionLink';
import { openUntrustedLink } from './openUntrustedLink';
import { isMobileSite } from './siteUrls';

const PACKET_PATH = '/assets/red-packet';

function openWebLink(link: string) {
  const url = tryParseUrl(link);
  if (!url) return;
  if (isMobileSite(url) && url.pathname.startsWith('/app/')) {
    log.debug('App link converted to internal link');
    const parameters = [...url.searchParams].map(([key, value]) => `${key}=${value}`).join('&');
    const action = url.pathname.slice('/app/'.length);
    dispatchDeepLink(parameters ? `${action}?${parameters}` : action);
    return;
  }
  // Users share links to red packets. The app has its own page for them.
  if (isExchangePage(link) && url.pathname === PACKET_PATH) {
    openPageUrl(url.pathname + url.search);
    return;
  }
  // Browsers only open a new tab right after a tap. Later, a page of the app asks the user to tap
  // again.
  const mayOpenTab = globalThis.navigator?.userActivation?.isActive ?? true;
  if (canOpenInApp(link) || !mayOpenTab) push('/goWebView', { url: link });
  else void openExternalLink(link);
}

/**
 * Opens a link from any source: as a page of the app, in the in-app web view, or outside the app.
 * Ignores unknown links.
 */
export function dispatchDeepLink(text: string) {
  log.debug('Deep link received');
  const link = text.replace(/^tembix:\/\//i, '');
  if (link.startsWith('external://')) void openUntrustedLink(link.slice('external://'.length));
  else if (/^https?:\/\//i.test(link)) openWebLink(link);
  else openActionLink(link);
}
