import { startAppLock } from '@/data/security/lock';
import { whenPriceShown } from '@/features/home';
import { loadForSure } from '@/lib/loadForSure';
import { withinTime } from '@/lib/withinTime';
import { introduceAfter } from '@/navigation';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import { coverInBackground } from '../privacy/coverInBackground';
import { loadGroundwork } from '../start/loadLater';
import { storedAdvert } from './launchAdvert';

const LOGO_MS = 600;
/** For all that an advertisement needs, its script and its picture: then the app is seen without it. */
const ADVERT_MS = 5_000;

/** The page has shown the logo by itself, before there was any script. */
function logoIsSeen(): Promise<void> {
  const [paint] = performance.getEntriesByName('first-contentful-paint');
  const shownAt = paint?.startTime ?? performance.now();
  return new Promise((resolve) => setTimeout(resolve, shownAt + LOGO_MS - performance.now()));
}

/** Ends when the app may be seen: after the logo and, where one was kept, an advertisement. */
async function showLaunchScreen(): Promise<void> {
  const advert = storedAdvert();
  const view = advert && import('./LaunchAdvertView');
  await logoIsSeen();
  if (!view) return;
  const end = performance.now() + ADVERT_MS;
  const parts = await withinTime(view, ADVERT_MS).catch(() => null);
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

/** Until then the logo covers the app, which gets ready behind it. */
function removeLogo() {
  const logo = document.getElementById('launch');
  logo?.animate({ opacity: 0 }, 200).finished.then(() => logo.remove());
}

/** A slow phone has enough to do until the first prices are on screen. */
async function whenFilled() {
  await Promise.all([whenPriceShown(), new Promise((resolve) => setTimeout(resolve, 1_000))]);
}

async function startServices(filled: Promise<void>) {
  await whenPriceShown();
  const services = await loadForSure(() => import('../start/startServices'));
  await services.startServices(filled);
}

async function showPrompts() {
  await loadForSure(loadGroundwork);
  const { runStartupPrompts } = await loadForSure(() => import('../prompts/runStartupPrompts'));
  await runStartupPrompts();
}

async function openApp() {
  await showLaunchScreen();
  const opened = startAppLock();
  removeLogo();
  void coverInBackground();
  const filled = whenFilled();
  void startServices(filled);
  await Promise.all([opened, filled]);
  await showPrompts();
}

/** Leads from the launch screen to the running app, which gets ready behind it. */
export const launch = () => introduceAfter(openApp());
