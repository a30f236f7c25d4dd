import { appBackLayer } from '@/ui-kit/overlays/BackLayer';
import { frontLayers } from '@/ui-kit/overlays/openOverlay';
import { MAIN_PATH, matchRoute } from './routes/matchRoute';
import { loadScreen } from './routes/screens';
import { BrowserHistory } from './stack/BrowserHistory';
import { createPage, type Page, restorePage } from './stack/Page';
import { pageStack, pagesBelowLock, topPage } from './stack/pageStack';
import { parsePageUrl } from './stack/pageUrl';

/**
 * Returns the pages for a URL that the user has typed or followed. The main page is always at the
 * bottom.
 */
function pagesForUrl(url: string): readonly Page[] {
  const place = parsePageUrl(url);
  const main = createPage({ location: '/main' });
  if (!matchRoute(place.location)) return [main, createPage(place)];
  const page = restorePage(place);
  if (page?.path === MAIN_PATH) return [page];
  return page ? [main, page] : [main];
}

/** URLs of the mobile site whose path begins like this are links into the app. */
const APP_LINK_PATH = '/app/';

/** Resolves once the screen of the top page is loaded, so that the page appears complete. */
export async function loadTopScreen(): Promise<void> {
  const page = topPage();
  if (page) await loadScreen(page.path).catch(() => {}); // the page shows the error itself
}

const openDeepLink = async (link: string) =>
  (await import('./links/dispatchDeepLink')).dispatchDeepLink(link);

/**
 * Updates the page on which overlays open. While the app is locked, they open below the lock
 * screen.
 */
function updateFrontLayers() {
  const pages = pagesBelowLock();
  const { backLayer: page = appBackLayer, visit = '', location } = pages.at(-1) ?? {};
  const visible = topPage()?.backLayer ?? page;
  const isFirst = pages.length === 1;
  frontLayers.setState({
    page,
    visible,
    // All tabs belong to the same page, so only the location tells them apart.
    visit: isFirst ? `${visit} ${location}` : visit,
    isFirst,
  });
}

/**
 * Opens the pages of the current URL, and follows the browser's history from then on. Returns the
 * function that stops this.
 */
export function startNavigation(): () => void {
  updateFrontLayers();
  const unsubscribe = pageStack.subscribe(updateFrontLayers);
  const { pathname, search } = location;
  const link = pathname.startsWith(APP_LINK_PATH)
    ? pathname.slice(APP_LINK_PATH.length) + search
    : null;
  const stop = new BrowserHistory().start((url) => pagesForUrl(link === null ? url : '/main'));
  if (link !== null) void openDeepLink(link);
  return () => {
    unsubscribe();
    stop();
  };
}
