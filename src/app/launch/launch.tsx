import { startAppLock } from '@/data/security/lock';
import { waitForFirstPrice } from '@/features/home';
import { loadWithRetry } from '@/lib/loadWithRetry';
import { withTimeout } from '@/lib/withTimeout';
import { delayIntroductions } from '@/navigation';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import { coverInBackground } from '../privacy/coverInBackground';
import { loadSharedCode } from '../start/loadLater';
import { storedAdvert } from './launchAdvert';

const LOGO_MS = 600;
/** Maximum time for loading an advertisement. After that, the app opens without it. */
const ADVERT_MS = 5_000;

/** Resolves when the logo has been visible for `LOGO_MS`. It appears before any script runs. */
function logoIsSeen(): Promise<void> {
  const [paint] = performance.getEntriesByName('first-contentful-paint');
  const shownAt = paint?.startTime ?? performance.now();
  return new Promise((resolve) => setTimeout(resolve, shownAt + LOGO_MS - performance.now()));
}

/**
 * Resolves when the app may be displayed: after the logo, and the advertisement if there is one.
 */
async function showLaunchScreen(): Promise<void> {
  const advert = storedAdvert();
  const view = advert && import('./LaunchAdvertView');
  await logoIsSeen();
  if (!view) return;
  const end = performance.now() + ADVERT_MS;
  const parts = await withTimeout(view, ADVERT_MS).catch(() => null);
  if (!parts) return;
  const patience = end - performance.now();
  await openOverlay<void>(
    (control) => (
      <parts.LaunchAdvertView
        {...control}
        advert={advert}
        patience={patience}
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
async function whenFirstPageReady() {
  await Promise.all([waitForFirstPrice(), new Promise((resolve) => setTimeout(resolve, 1_000))]);
}

async function startServices(filled: Promise<void>) {
  await waitForFirstPrice();
  const services = await loadWithRetry(() => import('../start/startServices'));
  await services.startServices(filled);
}

async function showPrompts() {
  await loadWithRetry(loadSharedCode);
  const { runStartupPrompts } = await loadWithRetry(() => import('../prompts/runStartupPrompts'));
  await runStartupPrompts();
}

async function openApp() {
  await showLaunchScreen();
  const opened = startAppLock();
  removeLogo();
  void coverInBackground();
  const filled = whenFirstPageReady();
  void startServices(filled);
  await Promise.all([opened, filled]);
  await showPrompts();
}

/**
 * Shows the launch screen while the app loads, then the app and its startup prompts. Introductions
 * to features wait until the prompts are done.
 */
export const launch = () => delayIntroductions(openApp());
