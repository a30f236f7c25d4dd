import { useSyncExternalStore } from 'react';
import { createStore } from 'zustand/vanilla';
import { onEverySecond } from '@/platform/ticks';

const RESEND_PAUSE_MS = 60_000;

/**
 * Time from which the next code can be requested, by key. Kept outside React, as the pause
 * continues after the sheet is closed.
 */
const resendTimes = createStore<Readonly<Record<string, number>>>(() => ({}));

export const startResendPause = (key: string) =>
  resendTimes.setState({ [key]: Date.now() + RESEND_PAUSE_MS });

/**
 * Allows the user to request new codes immediately, as the exchange does once it has accepted the
 * last ones.
 */
export const endResendPauses = () => resendTimes.setState({}, true);

/**
 * Returns 0 if a code can be requested now. More than `RESEND_PAUSE_MS` can only remain if the
 * phone's clock was set back; that counts as 0 too.
 */
function secondsUntilResend(key: string): number {
  const remainingMs = (resendTimes.getState()[key] ?? 0) - Date.now();
  return remainingMs > RESEND_PAUSE_MS ? 0 : Math.max(0, Math.ceil(remainingMs / 1000));
}

function subscribe(onChange: () => void) {
  const unsubscribers = [onEverySecond(onChange), resendTimes.subscribe(onChange)];
  return () => {
    for (const unsubscribe of unsubscribers) unsubscribe();
  };
}

export const useSecondsUntilResend = (key: string) =>
  useSyncExternalStore(subscribe, () => secondsUntilResend(key));
