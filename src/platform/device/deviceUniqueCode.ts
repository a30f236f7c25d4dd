import { hexOf } from '@/lib/text/bytes';
import { readStored, writeStored } from '../storage';

const STORAGE_KEY = 'keyUniqueCode';

/** Returns a UUID (version 8) that contains the time of its creation. */
function makeUniqueCode(time: Date): string {
  const bytes = crypto.getRandomValues(new Uint8Array(16));
  const year = time.getUTCFullYear();
  const millisecond = time.getUTCMilliseconds();
  const random = (index: number, mask: number) => (bytes[index] ?? 0) & mask;
  bytes.set([
    year >> 8,
    year & 0xff,
    time.getUTCMonth() + 1,
    time.getUTCDate(),
    time.getUTCHours(),
    time.getUTCMinutes(),
    0x80 | random(6, 0x0f),
    time.getUTCSeconds(),
    0x80 | random(8, 0x30) | (millisecond >> 8),
    millisecond & 0xff,
  ]);
  return hexOf(bytes).replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
}

/**
 * Returns the code by which the exchange's web pages recognise the device. It stays the same until
 * the app is uninstalled.
 */
export function deviceUniqueCode(): string {
  const stored = readStored(STORAGE_KEY);
  if (stored) return stored;
  const code = makeUniqueCode(new Date());
  writeStored(STORAGE_KEY, code);
  return code;
}
