import { flag } from '@/lib/read';
import { isNativeShell } from './shell';
import { storedSetting } from './storage';

/** Does nothing on devices that can't vibrate. */
export async function vibrate(milliseconds: number): Promise<void> {
  if (!isNativeShell()) {
    navigator.vibrate?.(milliseconds);
    return;
  }
  const { Haptics } = await import('@capacitor/haptics');
  await Haptics.vibrate({ duration: milliseconds }).catch(() => {});
}

/** Vibrates twice, to confirm that an order is being sent. */
export function vibrateTwice() {
  void vibrate(50);
  setTimeout(() => void vibrate(50), 200);
}

/** Vibrates once, strongly, when the user switches to another tab page. */
export async function vibrateStrongly(): Promise<void> {
  if (!isNativeShell()) return vibrate(15);
  const { Haptics, ImpactStyle } = await import('@capacitor/haptics');
  await Haptics.impact({ style: ImpactStyle.Heavy }).catch(() => {});
}

/** Whether `vibrateBriefly` is switched on. */
export const vibrationSetting = storedSetting('VibrationSwitch', flag, true, { of: 'phone' });

/** Vibrates briefly, as feedback on a gesture: for each step of a slider or wheel, for example. */
export function vibrateBriefly() {
  if (vibrationSetting.get()) void vibrate(10);
}
