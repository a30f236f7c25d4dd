import { orderSound, orderVibration } from '@/data/futures/account';
import { buzzTwice } from '@/platform/haptics';
import { playTone } from '@/platform/tones';

/** An order is felt when it leaves … */
export function feelOrder() {
  if (orderVibration.get()) buzzTwice();
}

/** … and heard when it is placed, or taken back. */
export function soundOrder(opens: boolean) {
  if (orderSound.get()) void playTone(opens ? 'rising' : 'falling');
}
