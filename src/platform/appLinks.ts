import { log } from './log';
import { isNativeShell } from './shell';

/** A launch link may be reported a second time, as a link that arrives. */
const SAME_LINK_MS = 2000;
/** The first screen settles before a link leads away from it. */
const SETTLE_MS = 300;
/** Kept until the app ends. iOS may end the page before, and names the last link to the next one again. */
const OPENED = 'openedLink';

/** A link is nobody else's business: the log only learns what kind of failure it was. */
function failureKindWord(error: unknown): string {
  if (error instanceof TypeError) return 'format';
  return error instanceof Error && 'code' in error ? 'platform' : 'unexpected';
}

let initialised = false;
let last = { link: '', time: 0 };

async function processAppLink(link: string, dispatch: (link: string) => void) {
  // Only checked: written anew, "tembix://https://…" would lose its second colon.
  new URL(link);
  if (link === last.link && Date.now() - last.time < SAME_LINK_MS) return;
  last = { link, time: Date.now() };
  log.debug('Processing app link');
  await new Promise((resolve) => setTimeout(resolve, SETTLE_MS));
  sessionStorage.setItem(OPENED, link);
  dispatch(link);
}

/**
 * Hands the links that open the app to `dispatch`: the one it was launched with, then those that
 * come while it runs. In a browser they are in the address bar, and navigation reads them there.
 */
export async function initAppLinkService(dispatch: (link: string) => void): Promise<void> {
  if (initialised || !isNativeShell()) return;
  try {
    const { App } = await import('@capacitor/app');
    try {
      const launch = await App.getLaunchUrl();
      if (launch?.url && launch.url !== sessionStorage.getItem(OPENED))
        await processAppLink(launch.url, dispatch);
      else log.debug('No initial app link found');
    } catch (error) {
      log.error(`Failed to get initial link: ${failureKindWord(error)}`);
    }
    await App.addListener('appUrlOpen', ({ url }) => {
      processAppLink(url, dispatch).catch((error) =>
        log.error(`Failed to process link: ${failureKindWord(error)}`),
      );
    });
    initialised = true;
    log.debug('AppLinkService initialized successfully');
  } catch (error) {
    log.error(`Failed to initialize AppLinkService: ${failureKindWord(error)}`);
  }
}
