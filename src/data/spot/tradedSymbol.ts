import { findSymbol, onSymbolTable, type SymbolTable, useSymbolTable } from '@/data/markets';
import { text } from '@/lib/read';
import { storedSetting, useStoredSetting } from '@/platform/storage';

const USUAL = 'BTCUSDT';

const chosen = storedSetting('SpotSymbolID', text, USUAL, { of: 'user' });

/** Returns the default pair instead of one that is no longer listed. */
const listed = (symbol: string, isListed: (symbol: string) => boolean) =>
  isListed(symbol) || !isListed(USUAL) ? symbol || USUAL : USUAL;

/** Returns the pair on the spot trading page, such as BTCUSDT. */
export function useSpotSymbol(): string {
  const symbol = useStoredSetting(chosen);
  return useSymbolTable('spot', ({ bySymbol }) => listed(symbol, (one) => bySymbol.has(one)));
}

export const currentSpotSymbol = () =>
  listed(chosen.get(), (one) => findSymbol('spot', one) !== undefined);

const listeners = new Set<() => void>();
const tellOfChange = () => {
  for (const listener of listeners) listener();
};

/**
 * Calls the listener when the user chooses another pair, or when the default pair replaces a
 * delisted one.
 */
export const onSpotSymbolChange = (listener: () => void) => void listeners.add(listener);

onSymbolTable('spot', (table, before) => {
  const shownIn = ({ bySymbol }: SymbolTable) =>
    listed(chosen.get(), (symbol) => bySymbol.has(symbol));
  if (shownIn(table) !== shownIn(before)) tellOfChange();
});

export function selectSpotSymbol(symbol: string) {
  // Notify before the pair changes, so that no component shows data of the old pair beside the new
  // one.
  if (symbol !== currentSpotSymbol()) tellOfChange();
  // Store the pair even if it is already displayed: it may only be replacing a delisted one.
  chosen.set(symbol);
}
