import { log } from './log';
import { isNativeShell } from './shell';

/**
 * Time within which the same link is ignored: the system may report the launch link a second time,
 * as a newly opened one.
 */
const DUPLICATE_LINK_MS = 2000;
/** Delay before a link is opened, so that the first page can settle. */
const OPEN_DELAY_MS = 300;
/**
 * Session storage key of the last opened link. iOS may end the web page while the app keeps
 * running, and then reports the last link to the new page again.
 */
const OPENED_LINK_KEY = 'openedLink';

/** Returns only the kind of failure, so that no private link ends up in the log. */
function errorKind(error: unknown): string {
  if (error instanceof TypeError) return 'format';
  return error instanceof Error && 'code' in error ? 'platform' : 'unexpected';
}

let initialised = false;
let last = { link: '', time: 0 };

async function processAppLink(link: string, dispatch: (link: string) => void) {
  // Only validates the link. Don't use the parsed URL: it drops the second colon of
  // `tembix://https://…`.
  new URL(link);
  if (link === last.link && Date.now() - last.time < DUPLICATE_LINK_MS) return;
  last = { link, time: Date.now() };
  log.debug('Processing app link');
  await new Promise((resolve) => setTimeout(resolve, OPEN_DELAY_MS));
  sessionStorage.setItem(OPENED_LINK_KEY, link);
  dispatch(link);
}

/**
 * Calls `dispatch` with the link that launched the app, then with each link that is opened while
 * the app runs. Does nothing in a browser, where navigation reads links from the address bar.
 */
export async function initAppLinkService(dispatch: (link: string) => void): Promise<void> {
  if (initialised || !isNativeShell()) return;
  try {
    const { App } = await import('@capacitor/app');
    try {
      const launch = await App.getLaunchUrl();
      if (launch?.url && launch.url !== sessionStorage.getItem(OPENED_LINK_KEY))
        await processAppLink(launch.url, dispatch);
      else log.debug('No initial app link found');
    } catch (error) {
      log.error(`Failed to get initial link: ${errorKind(error)}`);
    }
    await App.addListener('appUrlOpen', ({ url }) => {
      processAppLink(url, dispatch).catch((error) =>
        log.error(`Failed to process link: ${errorKind(error)}`),
      );
    });
    initialised = true;
    log.debug('AppLinkService initialized successfully');
  } catch (error) {
    log.error(`Failed to initialize AppLinkService: ${errorKind(error)}`);
  }
}
