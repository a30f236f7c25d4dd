import { useSyncExternalStore } from 'react';
import { integer } from '@/lib/read';
import { storedChoice } from '@/platform/storage';
import { onEverySecond } from '@/platform/ticks';

/** Exchange time minus device time, in milliseconds. */
const difference = storedChoice('key_SystemTimeDiff', integer, 0, { of: 'phone' });

/** The exchange's clock: launches and countdowns must not follow a device that is set wrong. */
export const serverNowMs = () => Date.now() + difference.get();

/** The same for calendars: on a device that is a day behind, the latest records are of tomorrow. */
export const serverDate = () => new Date(serverNowMs());

/** Takes the "sysTime" of an answer that has just come; one from the cache would set the clock back. */
export function setServerTime(sysTime: number | null) {
  difference.set(sysTime === null ? 0 : Math.trunc(sysTime - Date.now()));
}

const currentSecond = () => Math.floor(serverNowMs() / 1000);

/** For running countdowns: the exchange's time in milliseconds, anew every second while shown. */
export const useServerTime = () => useSyncExternalStore(onEverySecond, currentSecond) * 1000;
