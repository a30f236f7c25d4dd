import { findSymbol, type SymbolTable, useSymbolTable, watchSymbolTable } from '@/data/markets';
import { text } from '@/lib/read';
import { storedSetting, useStoredSetting } from '@/platform/storage';

const DEFAULT_SYMBOL = 'BTCUSDT';

const selectedSymbol = storedSetting('SpotSymbolID', text, DEFAULT_SYMBOL, { of: 'user' });

/**
 * Returns the default pair if this one is no longer listed. Keeps the pair if the default isn't
 * listed either, as while the list of pairs is loading.
 */
const listedOrDefault = (symbol: string, isListed: (symbol: string) => boolean) =>
  isListed(symbol) || !isListed(DEFAULT_SYMBOL) ? symbol || DEFAULT_SYMBOL : DEFAULT_SYMBOL;

/** Returns the pair on the spot trading page, such as BTCUSDT. */
export function useSpotSymbol(): string {
  const symbol = useStoredSetting(selectedSymbol);
  return useSymbolTable('spot', ({ bySymbol }) =>
    listedOrDefault(symbol, (candidate) => bySymbol.has(candidate)),
  );
}

export const currentSpotSymbol = () =>
  listedOrDefault(selectedSymbol.get(), (candidate) => findSymbol('spot', candidate) !== undefined);

const listeners = new Set<() => void>();
const notifyListeners = () => {
  for (const listener of listeners) listener();
};

/**
 * Calls the listener when the user chooses another pair, or when the default pair replaces a
 * delisted one.
 */
export const onSpotSymbolChange = (listener: () => void) => void listeners.add(listener);

watchSymbolTable('spot', (table, before) => {
  const displayedSymbol = ({ bySymbol }: SymbolTable) =>
    listedOrDefault(selectedSymbol.get(), (symbol) => bySymbol.has(symbol));
  if (displayedSymbol(table) !== displayedSymbol(before)) notifyListeners();
});

export function selectSpotSymbol(symbol: string) {
  // Notify before the pair changes, so that no component shows data of the old pair beside the new
  // one.
  if (symbol !== currentSpotSymbol()) notifyListeners();
  // Store the pair even if it is already displayed: it may only be replacing a delisted one.
  selectedSymbol.set(symbol);
}
