import { useSyncExternalStore } from 'react';
import { integer } from '@/lib/read';
import { storedSetting } from '@/platform/storage';
import { onEverySecond } from '@/platform/ticks';

/** Exchange time minus device time, in milliseconds. */
const difference = storedSetting('key_SystemTimeDiff', integer, 0, { of: 'phone' });

/** Time at the exchange. For launches and countdowns, as the device's clock may be wrong. */
export const serverNowMs = () => Date.now() + difference.get();

/**
 * The same for calendars. On a device that is a day behind, the latest records would otherwise be
 * dated tomorrow.
 */
export const serverDate = () => new Date(serverNowMs());

/**
 * Sets the time from `sysTime` of a new response; a cached one would set the clock back. Null
 * restores the device's time.
 */
export function setServerTime(sysTime: number | null) {
  difference.set(sysTime === null ? 0 : Math.trunc(sysTime - Date.now()));
}

const currentSecond = () => Math.floor(serverNowMs() / 1000);

/** For countdowns: returns the exchange's time in milliseconds, and re-renders every second. */
export const useServerTime = () => useSyncExternalStore(onEverySecond, currentSecond) * 1000;
