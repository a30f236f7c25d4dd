import { readIntSetting, readStored, writeStored } from '../storage';

const STORED = 'time_zone';
/** By which the device's clock differed from UTC there, in minutes: who has travelled is told by it. */
const STORED_OFFSET = 'time_zone_offset';
/** `Intl` takes a tenth of a second to wake on a slow phone, which the first price would wait for. */
const START_MS = 3_000;

let timeZone = { name: '', readAt: Number.NEGATIVE_INFINITY };

const keep = (key: string, value: string) => {
  if (readStored(key) !== value) writeStored(key, value);
};

/**
 * IANA name of the device's time zone, "Asia/Singapore"; read anew each minute, because people travel.
 * While the app starts it is the one that the last run has found, as long as the clock agrees; empty in
 * the very first.
 */
export function deviceTimeZone(): string {
  const now = performance.now();
  const offset = new Date().getTimezoneOffset();
  const isElsewhere = readIntSetting(STORED_OFFSET, offset) !== offset;
  if (now < START_MS && !isElsewhere) return readStored(STORED) ?? '';
  if (isElsewhere || now - timeZone.readAt > 60_000) {
    timeZone = { name: Intl.DateTimeFormat().resolvedOptions().timeZone, readAt: now };
    keep(STORED, timeZone.name);
    keep(STORED_OFFSET, String(offset));
  }
  return timeZone.name;
}
