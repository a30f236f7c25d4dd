import { flag } from '@/lib/read';
import { isNativeShell } from './shell';
import { storedChoice } from './storage';

/** A short buzz; nothing happens on a device that can't. */
export async function vibrate(milliseconds: number): Promise<void> {
  if (!isNativeShell()) {
    navigator.vibrate?.(milliseconds);
    return;
  }
  const { Haptics } = await import('@capacitor/haptics');
  await Haptics.vibrate({ duration: milliseconds }).catch(() => {});
}

/** Two buzzes, for something that has been set going. */
export function buzzTwice() {
  void vibrate(50);
  setTimeout(() => void vibrate(50), 200);
}

/** A firm knock, for a step to another place. */
export async function thump(): Promise<void> {
  if (!isNativeShell()) return vibrate(15);
  const { Haptics, ImpactStyle } = await import('@capacitor/haptics');
  await Haptics.impact({ style: ImpactStyle.Heavy }).catch(() => {});
}

/** The user's choice in the settings. */
export const vibration = storedChoice('VibrationSwitch', flag, true, { of: 'phone' });

/** What a finger feels at each step of a slider or a wheel. */
export function tick() {
  if (vibration.get()) void vibrate(10);
}
