import { urlOf } from '@/lib/text/urlOf';
import { openExternalLink } from '@/platform/externalLink';
import { log } from '@/platform/log';
import { isOwnPage, opensInApp } from '@/platform/webPage';
import { openAddress, push } from '../navigate';
import { openActionLink } from './openActionLink';
import { openOutside } from './openOutside';
import { isMobileSite } from './webAddresses';

const PACKET_PATH = '/assets/red-packet';

function openWebLink(link: string) {
  const url = urlOf(link);
  if (!url) return;
  if (isMobileSite(url) && url.pathname.startsWith('/app/')) {
    log.debug('App link converted to internal link');
    const parameters = [...url.searchParams].map(([key, value]) => `${key}=${value}`).join('&');
    const action = url.pathname.slice('/app/'.length);
    dispatchDeepLink(parameters ? `${action}?${parameters}` : action);
    return;
  }
  // What others are sent by hand, they find in the app too.
  if (isOwnPage(link) && url.pathname === PACKET_PATH) {
    openAddress(url.pathname + url.search);
    return;
  }
  // A browser lets a tap open a tab, and nothing that comes later: then a page asks for another tap.
  const mayOpenTab = globalThis.navigator?.userActivation?.isActive ?? true;
  if (opensInApp(link) || !mayOpenTab) push('/goWebView', { url: link });
  else void openExternalLink(link);
}

/**
 * Goes where a link leads, whoever supplied it: a page of the app, the in-app web view, or out of
 * the app. A link that it doesn't know does nothing.
 */
export function dispatchDeepLink(text: string) {
  log.debug('Deep link received');
  const link = text.replace(/^tembix:\/\//i, '');
  if (link.startsWith('external://')) void openOutside(link.slice('external://'.length));
  else if (/^https?:\/\//i.test(link)) openWebLink(link);
  else openActionLink(link);
}
