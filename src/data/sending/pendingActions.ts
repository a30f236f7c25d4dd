import { useState } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { waitForStore } from '@/lib/waitForStore';
import { DOUBLE_TAP_MS } from '@/ui-kit/overlays/blockDoubleTap';
import { tapTime } from './startTapStopwatch';

/**
 * State of a pending action:
 * - `waiting`: not sent yet, a further tap replaces it
 * - `sending`: request in flight
 * - `late`: in flight for longer than `LATE_AFTER_MS`
 * - `searching`: no response, the records are being checked
 * - `resumed`: the records are being checked for an action sent before a restart, or by another tab
 */
type SendingPhase = 'waiting' | 'sending' | 'late' | 'searching' | 'resumed';

export interface ActionLane {
  /** False once a later tap has taken over. */
  readonly isLatest: () => boolean;
  readonly enter: (phase: SendingPhase) => void;
  readonly end: () => void;
}

/**
 * Phase by key. Kept outside React, so that a remounted form still knows that its request is in
 * flight.
 */
const phases = createStore<Readonly<Record<string, SendingPhase | undefined>>>(() => ({}));
const latest = new Map<string, symbol>();
const tappedAt = new Map<string, number>();

/**
 * Returns whether this tap belongs to the same double tap as the one before. Such a tap must not
 * start anything, even if the first request is already finished.
 */
function continuesBurst(key: string): boolean {
  const now = tapTime();
  const before = tappedAt.get(key);
  tappedAt.set(key, now);
  return before !== undefined && now - before < DOUBLE_TAP_MS;
}

/**
 * Reserves the key for a new action. Returns `sameTap` for the second half of a double tap, and
 * `busy` if an earlier action with this key is still pending.
 */
export function reserveActionLane(key: string, isTap: boolean): ActionLane | 'sameTap' | 'busy' {
  const phase = phases.getState()[key];
  const isSameBurst = isTap && continuesBurst(key);
  if (phase ? phase !== 'waiting' : isSameBurst) return isSameBurst ? 'sameTap' : 'busy';
  const lane = Symbol(key);
  const isLatest = () => latest.get(key) === lane;
  /** Once a later tap has taken over, only its phase counts. */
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

/**
 * Returns undefined if no action with this key is pending. Includes actions that other components
 * or tabs have sent.
 */
export const useSendingPhase = (key: string) => useStore(phases, (all) => all[key]);

/** Returns whether any action is pending whose key fulfils `isSuch`. */
export const useIsAnyPending = (isSuch: (key: string) => boolean): boolean =>
  useStore(phases, (all) => Object.keys(all).some((key) => all[key] && isSuch(key)));

/**
 * Resolves as soon as no action with this key is pending, including those of other components and
 * tabs.
 */
export const untilNotPending = (key: string): Promise<void> =>
  waitForStore(phases, (all) => !all[key]);

/**
 * For buttons: returns whether an action with one of these keys is pending that was sent since the
 * button was mounted. If an earlier action is pending, the button looks normal, and a tap shows
 * what it has to wait for.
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

/** Returns whether a further tap with this key has to wait. */
export const isActionPending = (key: string): boolean =>
  ![undefined, 'waiting'].includes(phases.getState()[key]);
