import { isNativeShell } from './shell';

let started = false;

/**
 * Locks the phone in portrait. Pages that switch to landscape call it again when they close. Does
 * nothing in a browser, where users shape the window as they like.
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
