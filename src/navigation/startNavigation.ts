import { appBackLayer } from '@/ui-kit/overlays/BackLayer';
import { frontLayers } from '@/ui-kit/overlays/openOverlay';
import { MAIN_PATH, matchRoute } from './routes/matchRoute';
import { loadScreen } from './routes/screens';
import { placeOf } from './stack/address';
import { BrowserHistory } from './stack/BrowserHistory';
import { openPage, type Page, reopenPage } from './stack/Page';
import { openPages, pageStack, topPage } from './stack/pageStack';

/** The pages for an address that was typed or followed: the tab page always lies at the bottom. */
function pagesFor(address: string): readonly Page[] {
  const place = placeOf(address);
  const main = openPage({ location: '/main' });
  if (!matchRoute(place.location)) return [main, openPage(place)];
  const page = reopenPage(place);
  if (page?.path === MAIN_PATH) return [page];
  return page ? [main, page] : [main];
}

/** On the mobile site, the addresses below this one are links into the app. */
const LINKS = '/app/';

/** Ends when the screen of the top page is there, so that the page is drawn whole. */
export async function loadTopScreen(): Promise<void> {
  const page = topPage();
  if (page) await loadScreen(page.path).catch(() => {}); // the page itself tells of the failure
}

const follow = async (link: string) =>
  (await import('./links/dispatchDeepLink')).dispatchDeepLink(link);

/** What code opens while the app is locked waits below the lock. */
function noteFront() {
  const pages = openPages();
  const { back: page = appBackLayer, visit = '', location } = pages.at(-1) ?? {};
  const shown = topPage()?.back ?? page;
  const isFirst = pages.length === 1;
  frontLayers.setState({
    page,
    shown,
    // The tabs are one page.
    visit: isFirst ? `${visit} ${location}` : visit,
    isFirst,
  });
}

/** Shows the pages that the address names and follows the browser from then on. Answers how to stop. */
export function startNavigation(): () => void {
  noteFront();
  const stopNoting = pageStack.subscribe(noteFront);
  const { pathname, search } = location;
  const link = pathname.startsWith(LINKS) ? pathname.slice(LINKS.length) + search : null;
  const stop = new BrowserHistory().start((address) => pagesFor(link === null ? address : '/main'));
  if (link !== null) void follow(link);
  return () => {
    stopNoting();
    stop();
  };
}
