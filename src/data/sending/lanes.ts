import { useState } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { untilStore } from '@/lib/untilStore';
import { DOUBLE_TAP_MS } from '@/ui-kit/overlays/coverLastTap';
import { tapTime } from './sinceTap';

/**
 * Waiting for further taps of a burst, on its way, for longer than a page is held, or looked for after a
 * lost answer. `resumed`: looked for, and sent before the app was opened, or by another tab.
 */
type SendingPhase = 'waiting' | 'sending' | 'late' | 'searching' | 'resumed';

export interface Lane {
  /** False once a later tap of the burst has taken over. */
  readonly isLatest: () => boolean;
  readonly enter: (phase: SendingPhase) => void;
  readonly end: () => void;
}

/** By key. It outlives the views: a form that is drawn anew doesn't forget what is on its way. */
const phases = createStore<Readonly<Record<string, SendingPhase | undefined>>>(() => ({}));
const latest = new Map<string, symbol>();
const tappedAt = new Map<string, number>();

/** A burst may outlast a quick answer, and then begins nothing new. */
function continuesBurst(key: string): boolean {
  const now = tapTime();
  const before = tappedAt.get(key);
  tappedAt.set(key, now);
  return before !== undefined && now - before < DOUBLE_TAP_MS;
}

/** Taps that begin nothing belong to the one before, or come while that is still on its way. */
export function takeLane(key: string, isTap: boolean): Lane | 'sameTap' | 'busy' {
  const phase = phases.getState()[key];
  const isSameBurst = isTap && continuesBurst(key);
  if (phase ? phase !== 'waiting' : isSameBurst) return isSameBurst ? 'sameTap' : 'busy';
  const lane = Symbol(key);
  const isLatest = () => latest.get(key) === lane;
  /** Where a later one has begun, its phase counts. */
  const enter = (next: SendingPhase | undefined) => {
    if (isLatest()) phases.setState({ [key]: next });
  };
  latest.set(key, lane);
  enter('waiting');
  return {
    isLatest,
    enter,
    end() {
      enter(undefined);
      if (isLatest()) latest.delete(key);
    },
  };
}

/** Undefined while nothing is on its way under this key, whoever has sent it. */
export const useSendingPhase = (key: string) => useStore(phases, (all) => all[key]);

/** Whether anything is on its way under such a key. */
export const useIsAnyUnderWay = (isSuch: (key: string) => boolean): boolean =>
  useStore(phases, (all) => Object.keys(all).some((key) => all[key] && isSuch(key)));

/** Ends as soon as nothing is on its way under this key, whoever has sent it. */
export const whenFree = (key: string): Promise<void> => untilStore(phases, (all) => !all[key]);

/**
 * For buttons: whether something is on its way under one of these keys that was sent since they are there.
 * What waits for an earlier one isn't drawn as if it were sending: a tap says what it waits for.
 */
export function useIsSending(...keys: readonly string[]): boolean {
  const [before] = useState(() => new Set(latest.values()));
  return useStore(phases, (all) =>
    keys.some((key) => {
      const lane = latest.get(key);
      return all[key] && all[key] !== 'resumed' && lane !== undefined && !before.has(lane);
    }),
  );
}

/** Whether another tap under this key has to wait. */
export const isUnderWay = (key: string): boolean =>
  ![undefined, 'waiting'].includes(phases.getState()[key]);
