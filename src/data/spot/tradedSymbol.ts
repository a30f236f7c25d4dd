import { findSymbol, onSymbolTable, type SymbolTable, useSymbolTable } from '@/data/markets';
import { text } from '@/lib/read';
import { storedChoice, useChoice } from '@/platform/storage';

const USUAL = 'BTCUSDT';

const chosen = storedChoice('SpotSymbolID', text, USUAL, { of: 'user' });

/** The usual pair stands in for one that is no longer listed. */
const listed = (symbol: string, isListed: (symbol: string) => boolean) =>
  isListed(symbol) || !isListed(USUAL) ? symbol || USUAL : USUAL;

/** The pair that the spot trade page shows: BTCUSDT. */
export function useSpotSymbol(): string {
  const symbol = useChoice(chosen);
  return useSymbolTable('spot', ({ bySymbol }) => listed(symbol, (one) => bySymbol.has(one)));
}

export const currentSpotSymbol = () =>
  listed(chosen.get(), (one) => findSymbol('spot', one) !== undefined);

const listeners = new Set<() => void>();
const tellOfChange = () => {
  for (const listener of listeners) listener();
};

/** Tells when another pair is chosen, or takes the place of one that the exchange has delisted. */
export const onSpotSymbolChange = (listener: () => void) => void listeners.add(listener);

onSymbolTable('spot', (table, before) => {
  const shownIn = ({ bySymbol }: SymbolTable) =>
    listed(chosen.get(), (symbol) => bySymbol.has(symbol));
  if (shownIn(table) !== shownIn(before)) tellOfChange();
});

export function chooseSpotSymbol(symbol: string) {
  // Before the pair changes: no view may see what belonged to the last one beside the new one.
  if (symbol !== currentSpotSymbol()) tellOfChange();
  // Also what is shown already: it may only have stood in for another one.
  chosen.set(symbol);
}
