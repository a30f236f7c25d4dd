import { orderSound, orderVibration } from '@/data/futures/account';
import { vibrateTwice } from '@/platform/haptics';
import { playTone } from '@/platform/tones';

/** Vibrates when an order is sent, if the user has enabled this. */
export function vibrateForOrder() {
  if (orderVibration.get()) vibrateTwice();
}

/** Plays a sound when an order is placed or cancelled, if the user has enabled this. */
export function playOrderSound(opens: boolean) {
  if (orderSound.get()) void playTone(opens ? 'rising' : 'falling');
}
