import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

/** Waiting for further taps of a burst, on its way, or looked for after a lost answer. */
export type SendingPhase = 'waiting' | 'sending' | 'searching';

/** A burst of taps may outlast a quick answer: what is left of it begins nothing new. */
const REST = 500;

interface Turn {
  /** False once a later tap of the burst has taken over. */
  readonly isLatest: () => boolean;
  readonly enter: (phase: SendingPhase) => void;
  readonly end: (hasLeft: boolean) => void;
}

/** By key. It outlives the views: a form that is drawn anew doesn't forget what is on its way. */
const phases = createStore<Readonly<Record<string, SendingPhase | undefined>>>(() => ({}));
const latest = new Map<string, symbol>();
const endedAt = new Map<string, number>();

/** Null while an earlier action under this key is on its way, or has only just ended. */
export function beginTurn(key: string): Turn | null {
  const phase = phases.getState()[key];
  const restedFor = performance.now() - (endedAt.get(key) ?? Number.NEGATIVE_INFINITY);
  if ((phase && phase !== 'waiting') || restedFor < REST) return null;
  const turn = Symbol(key);
  const isLatest = () => latest.get(key) === turn;
  const enter = (next: SendingPhase | undefined) => phases.setState({ [key]: next });
  latest.set(key, turn);
  enter('waiting');
  return {
    isLatest,
    enter,
    end(hasLeft) {
      if (!isLatest()) return;
      latest.delete(key);
      if (hasLeft) endedAt.set(key, performance.now());
      enter(undefined);
    },
  };
}

/** For buttons: undefined while nothing is on its way under this key. */
export const useSendingPhase = (key: string) => useStore(phases, (all) => all[key]);

export const useIsSending = (key: string) => useSendingPhase(key) !== undefined;
