import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { findSymbol, onSymbolTable, type SymbolTable, useSymbolTable } from '@/data/markets';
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

/** Tells when another pair takes the place of one that the exchange has delisted. */
export function onSpotSymbolReplaced(listener: () => void) {
  onSymbolTable('spot', (table, before) => {
    const choice = choiceOf(currentSession().uid);
    const shownIn = ({ bySymbol }: SymbolTable) => listed(choice, (one) => bySymbol.has(one));
    if (shownIn(table) !== shownIn(before)) listener();
  });
}

export function keepSpotSymbol(symbol: string) {
  chosen.setState({ [currentSession().uid ?? '']: symbol });
  writeStored(STORED, symbol);
}
