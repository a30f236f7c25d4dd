import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { DOUBLE_TAP_MS } from '@/ui-kit/overlays/coverLastTap';

/** Waiting for further taps of a burst, on its way, or looked for after a lost answer. */
export type SendingPhase = 'waiting' | 'sending' | 'searching';

export interface Turn {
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
  const now = performance.now();
  const before = tappedAt.get(key);
  tappedAt.set(key, now);
  return before !== undefined && now - before < DOUBLE_TAP_MS;
}

/** Taps that begin nothing belong to the one before, or come while that is still on its way. */
export function beginTurn(key: string, isTap: boolean): Turn | 'sameTap' | 'busy' {
  const phase = phases.getState()[key];
  const isSameBurst = isTap && continuesBurst(key);
  if (phase ? phase !== 'waiting' : isSameBurst) return isSameBurst ? 'sameTap' : 'busy';
  const turn = Symbol(key);
  const isLatest = () => latest.get(key) === turn;
  /** Where a later one has begun, its phase counts. */
  const enter = (next: SendingPhase | undefined) => {
    if (isLatest()) phases.setState({ [key]: next });
  };
  latest.set(key, turn);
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

/** For buttons: undefined while nothing is on its way under this key. */
export const useSendingPhase = (key: string) => useStore(phases, (all) => all[key]);

export const useIsSending = (key: string) => useSendingPhase(key) !== undefined;
