import { readIntSetting, readStored, writeStored } from '../storage';

const NAME_KEY = 'time_zone';
/**
 * UTC offset in minutes, stored with the time zone. If the clock has another offset now, the user
 * has probably travelled.
 */
const OFFSET_KEY = 'time_zone_offset';
/**
 * Duration of the start, during which the stored time zone is used. `Intl` takes 0.1 seconds to
 * initialise on a slow phone, and would delay the first price.
 */
const STARTUP_MS = 3_000;

let timeZone = { name: '', readAt: Number.NEGATIVE_INFINITY };

const storeIfChanged = (key: string, value: string) => {
  if (readStored(key) !== value) writeStored(key, value);
};

/**
 * Returns the IANA name of the device's time zone, such as "Asia/Singapore". Checks it again every
 * minute, in case the user travels. During the start, returns the name stored by the last run if
 * the UTC offset is still the same; empty on the very first start.
 */
export function deviceTimeZone(): string {
  const now = performance.now();
  const offset = new Date().getTimezoneOffset();
  const hasOffsetChanged = readIntSetting(OFFSET_KEY, offset) !== offset;
  if (now < STARTUP_MS && !hasOffsetChanged) return readStored(NAME_KEY) ?? '';
  if (hasOffsetChanged || now - timeZone.readAt > 60_000) {
    timeZone = { name: Intl.DateTimeFormat().resolvedOptions().timeZone, readAt: now };
    storeIfChanged(NAME_KEY, timeZone.name);
    storeIfChanged(OFFSET_KEY, String(offset));
  }
  return timeZone.name;
}
