import { orderSound, orderVibration } from '@/data/futures/account';
import { vibrateTwice } from '@/platform/haptics';
import { playTone } from '@/platform/tones';

/** Vibrates when an order is sent, if the user has enabled this. */
export function vibrateForOrder() {
  if (orderVibration.get()) vibrateTwice();
}

/**
 * Plays a sound, if the user has enabled this: "rising" for an order that opens a position,
 * "falling" for one that closes it, and for cancellations.
 */
export function playOrderSound(melody: 'rising' | 'falling') {
  if (orderSound.get()) void playTone(melody);
}
