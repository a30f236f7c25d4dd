import { isNativeShell } from './shell';

let started = false;

/**
 * Keeps the app upright. A screen that has turned itself sideways calls it again when it closes.
 * In a browser the window's shape is the user's business.
 */
export async function applyOrientationPolicy(): Promise<void> {
  if (!started || !isNativeShell()) return;
  const { ScreenOrientation } = await import('@capacitor/screen-orientation');
  await ScreenOrientation.lock({ orientation: 'portrait' });
}

export function startOrientationPolicy(): Promise<void> {
  started = true;
  return applyOrientationPolicy();
}
