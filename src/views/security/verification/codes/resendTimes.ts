import { useSyncExternalStore } from 'react';
import { createStore } from 'zustand/vanilla';
import { onEverySecond } from '@/platform/ticks';

const PAUSE_MS = 60_000;

/** When the next code for something can be asked for. It outlives the sheet that asks for the code. */
const resendTimes = createStore<Readonly<Record<string, number>>>(() => ({}));

export const startResendPause = (key: string) =>
  resendTimes.setState({ [key]: Date.now() + PAUSE_MS });

/** The codes that were sent are used up: others can be asked for at once. */
export const endResendPauses = () => resendTimes.setState({}, true);

/** 0 when a code can be sent now. More than the whole pause is left only by a clock that was set back. */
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
