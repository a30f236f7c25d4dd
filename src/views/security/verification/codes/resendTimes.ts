import { useSyncExternalStore } from 'react';
import { createStore } from 'zustand/vanilla';
import { onEverySecond } from '@/platform/ticks';

const PAUSE_MS = 60_000;

/**
 * Time from which the next code can be requested, by key. Kept outside React, as the pause
 * continues after the sheet is closed.
 */
const resendTimes = createStore<Readonly<Record<string, number>>>(() => ({}));

export const startResendPause = (key: string) =>
  resendTimes.setState({ [key]: Date.now() + PAUSE_MS });

/**
 * Allows the user to request new codes immediately, as the exchange does once it has accepted the
 * last ones.
 */
export const endResendPauses = () => resendTimes.setState({}, true);

/**
 * Returns 0 if a code can be requested now. More than `PAUSE_MS` can only be left if the phone's
 * clock was set back; that counts as 0 too.
 */
function secondsUntilResend(key: string): number {
  const left = (resendTimes.getState()[key] ?? 0) - Date.now();
  return left > PAUSE_MS ? 0 : Math.max(0, Math.ceil(left / 1000));
}

function watch(onChange: () => void) {
  const stops = [onEverySecond(onChange), resendTimes.subscribe(onChange)];
  return () => {
    for (const stop of stops) stop();
  };
}

export const useSecondsUntilResend = (key: string) =>
  useSyncExternalStore(watch, () => secondsUntilResend(key));
