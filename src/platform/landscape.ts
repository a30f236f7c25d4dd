import { applyOrientationPolicy } from './orientation';
import { isNativeShell } from './shell';

/**
 * Last change of the orientation. The next one waits for it, because a page may close before the
 * phone has turned.
 */
let lastChange: Promise<void> = Promise.resolve();

function runInOrder(change: () => Promise<void>): Promise<void> {
  lastChange = lastChange.then(change).catch(() => {}); // a device that can't turn shows the page upright
  return lastChange;
}

/**
 * Turns a phone to landscape and hides the system bars. Browsers allow it only right after a tap.
 */
export const enterLandscape = () =>
  runInOrder(async () => {
    if (isNativeShell()) {
      const [{ ScreenOrientation }, { SafeArea }] = await Promise.all([
        import('@capacitor/screen-orientation'),
        import('@capacitor-community/safe-area'),
      ]);
      await ScreenOrientation.lock({ orientation: 'landscape' });
      await SafeArea.hideSystemBars({});
    } else if (matchMedia('(pointer: coarse)').matches) {
      await document.documentElement.requestFullscreen();
      const { orientation } = screen as { orientation: { lock?: (kind: string) => Promise<void> } };
      await orientation.lock?.('landscape');
    }
  });

export const exitLandscape = () =>
  runInOrder(async () => {
    if (isNativeShell()) {
      const { SafeArea } = await import('@capacitor-community/safe-area');
      await SafeArea.showSystemBars({});
      await applyOrientationPolicy();
    } else if (document.fullscreenElement) {
      await document.exitFullscreen();
    }
  });
