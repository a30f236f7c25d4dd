import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import { storedAdvert } from './launchAdvert';

const LOGO_MS = 600;

/** The page has shown the logo by itself, before there was any script. */
function logoIsSeen(): Promise<void> {
  const [paint] = performance.getEntriesByName('first-contentful-paint');
  const shownAt = paint?.startTime ?? performance.now();
  return new Promise((resolve) => setTimeout(resolve, shownAt + LOGO_MS - performance.now()));
}

/** Ends when the app may be seen: after the logo and, where one was kept, an advertisement. */
export async function showLaunchScreen(): Promise<void> {
  const advert = storedAdvert();
  const view = advert && import('./LaunchAdvertView');
  await logoIsSeen();
  const parts = await view?.catch(() => null);
  if (!advert || !parts) return;
  await openOverlay<void>(
    (control) => <parts.LaunchAdvertView {...control} advert={advert} onShown={removeLogo} />,
    {
      aboveAllPages: true,
    },
  );
}

/** Until then the logo covers the app, which gets ready behind it. */
export function removeLogo() {
  const logo = document.getElementById('launch');
  logo?.animate({ opacity: 0 }, 200).finished.then(() => logo.remove());
}
