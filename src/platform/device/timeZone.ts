import { readStored, writeStored } from '../storage';

const STORED = 'time_zone';
/** `Intl` takes a tenth of a second to wake on a slow phone, which the first price would wait for. */
const START_MS = 3_000;

let timeZone = { name: '', readAt: Number.NEGATIVE_INFINITY };

/**
 * IANA name of the device's time zone, "Asia/Singapore"; read anew each minute, because people travel.
 * While the app starts it is the one that the last run has found, empty in the very first.
 */
export function deviceTimeZone(): string {
  const now = performance.now();
  if (now < START_MS) return readStored(STORED) ?? '';
  if (now - timeZone.readAt > 60_000) {
    timeZone = { name: Intl.DateTimeFormat().resolvedOptions().timeZone, readAt: now };
    if (timeZone.name !== readStored(STORED)) writeStored(STORED, timeZone.name);
  }
  return timeZone.name;
}
