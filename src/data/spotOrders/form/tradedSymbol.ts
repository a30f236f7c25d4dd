import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { findSymbol, useSymbolTable } from '@/data/markets';
import { readStored, writeStored } from '@/platform/storage';
import { currentSession, useSession } from '@/session';

const STORED = 'SpotSymbolID';
const USUAL = 'BTCUSDT';

/** By uid, as far as they have been chosen in this run. */
const chosen = createStore<Readonly<Record<string, string>>>(() => ({}));

const choiceOf = (uid: string | null) =>
  chosen.getState()[uid ?? ''] ?? (readStored(STORED) || USUAL);

/** The usual pair stands in for one that is no longer listed. */
const listed = (symbol: string, isListed: (symbol: string) => boolean) =>
  isListed(symbol) || !isListed(USUAL) ? symbol : USUAL;

/** The pair that the spot trade page shows: BTCUSDT. */
export function useSpotSymbol(): string {
  const uid = useSession((session) => session.uid);
  const symbol = useStore(chosen, () => choiceOf(uid));
  return useSymbolTable('spot', ({ bySymbol }) => listed(symbol, (one) => bySymbol.has(one)));
}

export const currentSpotSymbol = () =>
  listed(choiceOf(currentSession().uid), (one) => findSymbol('spot', one) !== undefined);

export function keepSpotSymbol(symbol: string) {
  chosen.setState({ [currentSession().uid ?? '']: symbol });
  writeStored(STORED, symbol);
}
