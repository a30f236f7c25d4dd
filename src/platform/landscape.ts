import { applyOrientationPolicy } from './orientation';
import { isNativeShell } from './shell';

/** A page may be closed before the phone has turned. */
let last: Promise<void> = Promise.resolve();

function inTurn(step: () => Promise<void>): Promise<void> {
  last = last.then(step).catch(() => {}); // a device that doesn't turn shows the page upright
  return last;
}

/** Lays a phone on its side, with the whole screen for the app. Browsers want a tap just before. */
export const turnSideways = () =>
  inTurn(async () => {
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

export const turnUpright = () =>
  inTurn(async () => {
    if (isNativeShell()) {
      const { SafeArea } = await import('@capacitor-community/safe-area');
      await SafeArea.showSystemBars({});
      await applyOrientationPolicy();
    } else if (document.fullscreenElement) {
      await document.exitFullscreen();
    }
  });
