import { countdownParts } from '@/lib/dates';
import { zeroPaddedText } from '@/lib/text/zeroPaddedText';
import type { Millis } from '../units';

/** 0:05:09, from one day on 2D 5H; nothing once the time has passed. */
export function formatBarCountdown(closeTime: Millis, now: Millis): string | null {
  const left = closeTime - now;
  if (left < 0) return null;
  const { days, hours, minutes, seconds } = countdownParts(left);
  if (days > 0) return `${days}D ${hours}H`;
  return `${hours}:${zeroPaddedText(minutes, 2)}:${zeroPaddedText(seconds, 2)}`;
}
