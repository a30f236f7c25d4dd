import { startAppLock } from '@/data/security/lock';
import { waitForFirstPrice } from '@/features/home';
import { loadWithRetry } from '@/lib/loadWithRetry';
import { withTimeout } from '@/lib/withTimeout';
import { delayIntroductions } from '@/navigation';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import { coverInBackground } from '../privacy/coverInBackground';
import { loadSharedCode } from '../start/loadSharedCode';
import { storedAdvert } from './launchAdvert';

const MIN_LOGO_MS = 600;
/** Maximum time for loading an advertisement. After that, the app opens without it. */
const ADVERT_TIMEOUT_MS = 5_000;

/** Resolves when the logo has been visible for `MIN_LOGO_MS`. It appears before any script runs. */
function waitForLogo(): Promise<void> {
  const [paint] = performance.getEntriesByName('first-contentful-paint');
  const shownAt = paint?.startTime ?? performance.now();
  return new Promise((resolve) => setTimeout(resolve, shownAt + MIN_LOGO_MS - performance.now()));
}

/**
 * Resolves when the app may be displayed: after the logo, and the advertisement if there is one.
 */
async function showLaunchScreen(): Promise<void> {
  const advert = storedAdvert();
  const loadingView = advert && import('./LaunchAdvertView');
  await waitForLogo();
  if (!loadingView) return;
  const deadline = performance.now() + ADVERT_TIMEOUT_MS;
  const viewModule = await withTimeout(loadingView, ADVERT_TIMEOUT_MS).catch(() => null);
  if (!viewModule) return;
  const remainingMs = deadline - performance.now();
  await openOverlay<void>(
    (control) => (
      <viewModule.LaunchAdvertView
        {...control}
        advert={advert}
        timeoutMs={remainingMs}
        onShown={removeLogo}
      />
    ),
    {
      aboveAllPages: true,
    },
  );
}

/** The logo covers the app while it loads. */
function removeLogo() {
  const logo = document.getElementById('launch');
  logo?.animate({ opacity: 0 }, 200).finished.then(() => logo.remove());
}

/**
 * Resolves when the first prices are displayed, but after one second at the earliest. Until then,
 * slow phones are busy with the first page.
 */
async function waitForFirstPage() {
  await Promise.all([waitForFirstPrice(), new Promise((resolve) => setTimeout(resolve, 1_000))]);
}

async function startServices(firstPageReady: Promise<void>) {
  await waitForFirstPrice();
  const services = await loadWithRetry(() => import('../start/startServices'));
  await services.startServices(firstPageReady);
}

async function showPrompts() {
  await loadWithRetry(loadSharedCode);
  const { runStartupPrompts } = await loadWithRetry(() => import('../prompts/runStartupPrompts'));
  await runStartupPrompts();
}

async function openApp() {
  await showLaunchScreen();
  const unlocked = startAppLock();
  removeLogo();
  void coverInBackground();
  const firstPageReady = waitForFirstPage();
  void startServices(firstPageReady);
  await Promise.all([unlocked, firstPageReady]);
  await showPrompts();
}

/**
 * Shows the launch screen while the app loads, then the app and its startup prompts. Introductions
 * to features wait until the prompts are done.
 */
export const launch = () => delayIntroductions(openApp());
