import { isNativeShell } from './shell';

/** A short buzz; nothing happens on a device that can't. */
export async function vibrate(milliseconds: number): Promise<void> {
  if (!isNativeShell()) {
    navigator.vibrate?.(milliseconds);
    return;
  }
  const { Haptics } = await import('@capacitor/haptics');
  await Haptics.vibrate({ duration: milliseconds }).catch(() => {});
}
