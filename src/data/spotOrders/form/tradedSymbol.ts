import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { readStored, writeStored } from '@/platform/storage';
import { currentSession, useSession } from '@/session';

const STORED = 'SpotSymbolID';
const USUAL = 'BTCUSDT';

/** By uid, as far as they have been chosen in this run. */
const chosen = createStore<Readonly<Record<string, string>>>(() => ({}));

const symbolOf = (uid: string | null) =>
  chosen.getState()[uid ?? ''] ?? (readStored(STORED) || USUAL);

/** The pair that the spot trade page shows: BTCUSDT. */
export function useSpotSymbol(): string {
  const uid = useSession((session) => session.uid);
  return useStore(chosen, () => symbolOf(uid));
}

export const currentSpotSymbol = () => symbolOf(currentSession().uid);

export function keepSpotSymbol(symbol: string) {
  chosen.setState({ [currentSession().uid ?? '']: symbol });
  writeStored(STORED, symbol);
}
