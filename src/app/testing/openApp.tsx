import { onTestFinished } from 'vitest';
import { render } from 'vitest-browser-react';
import '@/ui-kit/styles.css';
import { installScreens, startNavigation } from '@/navigation';
import { writeStoredFlag } from '@/platform/storage';
import { openedOverlays } from '@/ui-kit/overlays/openOverlay';
import { featureRoutes } from '../featureRoutes';
import { RootView } from '../RootView';
import { routes } from '../routes';

/**
 * Renders the app with all its pages, and opens the page with this URL. The test must first connect
 * to an exchange and start a session: `await signInTo(await openExchange())`.
 */
export async function openApp(url: string) {
  // Skips the assistant's introduction.
  writeStoredFlag('AI_GUIDE_V2_HAS_SHOWN_KEY', true);
  writeStoredFlag('kIsFirstLaunch', false);
  installScreens(routes, ...featureRoutes);
  history.pushState(null, '', url);
  const stop = startNavigation();
  const screen = await render(<RootView />);
  onTestFinished(() => {
    stop();
    for (const overlay of openedOverlays.getState()) overlay.remove();
    return screen.unmount();
  });
  return screen;
}
