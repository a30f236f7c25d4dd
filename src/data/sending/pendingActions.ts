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

export interface KeyReservation {
  /** False once a later tap has taken over. */
  readonly isLatest: () => boolean;
  readonly setPhase: (phase: SendingPhase) => void;
  readonly release: () => void;
}

/**
 * Phase by key. Kept outside React, so that a remounted form still knows that its request is in
 * flight.
 */
const phases = createStore<Readonly<Record<string, SendingPhase | undefined>>>(() => ({}));
const latestReservations = new Map<string, symbol>();
const lastTaps = new Map<string, number>();

/**
 * Returns whether this tap belongs to the same double tap as the one before. Such a tap must not
 * start anything, even if the first request is already finished.
 */
function detectDoubleTap(key: string): boolean {
  const now = tapTime();
  const lastTap = lastTaps.get(key);
  lastTaps.set(key, now);
  return lastTap !== undefined && now - lastTap < DOUBLE_TAP_MS;
}

/**
 * Reserves the key for a new action. Returns `doubleTap` for the second half of a double tap,
 * and `busy` if an earlier action with this key is still pending.
 */
export function reserveActionKey(
  key: string,
  { isTap }: { readonly isTap: boolean },
): KeyReservation | 'doubleTap' | 'busy' {
  const phase = phases.getState()[key];
  const isDoubleTap = isTap && detectDoubleTap(key);
  // While an action is still `waiting`, every further tap replaces it, even that of a double tap.
  if (phase ? phase !== 'waiting' : isDoubleTap) return isDoubleTap ? 'doubleTap' : 'busy';
  const reservation = Symbol(key);
  const isLatest = () => latestReservations.get(key) === reservation;
  /** Once a later tap has taken over, only its phase counts. */
  const setPhase = (next: SendingPhase | undefined) => {
    if (isLatest()) phases.setState({ [key]: next });
  };
  latestReservations.set(key, reservation);
  setPhase('waiting');
  return {
    isLatest,
    setPhase,
    release() {
      setPhase(undefined);
      if (isLatest()) latestReservations.delete(key);
    },
  };
}

/**
 * Returns undefined if no action with this key is pending. Includes actions of other components,
 * but actions of other tabs only while this tab checks their outcome.
 */
export const useSendingPhase = (key: string) => useStore(phases, (all) => all[key]);

/** Returns whether any action is pending whose key `matches`. */
export const useIsAnyPending = (matches: (key: string) => boolean): boolean =>
  useStore(phases, (all) => Object.keys(all).some((key) => all[key] && matches(key)));

/** Resolves as soon as no action with this key is pending, see `useSendingPhase`. */
export const untilNotPending = (key: string): Promise<void> =>
  waitForStore(phases, (all) => !all[key]);

/**
 * For buttons: returns whether an action with one of these keys is pending that was sent since the
 * button was mounted. If an earlier action is pending, the button looks normal, and a tap shows
 * what it has to wait for.
 */
export function useIsSending(...keys: readonly string[]): boolean {
  const [earlier] = useState(() => new Set(latestReservations.values()));
  return useStore(phases, (all) =>
    keys.some((key) => {
      const reservation = latestReservations.get(key);
      return (
        all[key] && all[key] !== 'resumed' && reservation !== undefined && !earlier.has(reservation)
      );
    }),
  );
}

/** Returns whether a further tap with this key has to wait. */
export const isActionPending = (key: string): boolean =>
  ![undefined, 'waiting'].includes(phases.getState()[key]);
