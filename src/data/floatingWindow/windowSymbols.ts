import { recommendedPairs } from '@/data/home';
import {
  baseCoinOf,
  findSymbol,
  listSymbols,
  loadedSymbols,
  MARKET_TYPES,
  type MarketType,
  quoteCoinOf,
  type SymbolRef,
  useSymbolTable,
  watchSymbolTable,
} from '@/data/markets';
import { flag, integer, lenientList, optional, record, text } from '@/lib/read';
import { serverNowMs } from '@/net/http';
import { storedSetting, useStoredSetting } from '@/platform/storage';
import type { WindowSymbol } from '@/windowPage/protocol';

const readItem = record<WindowSymbol>({
  symbol: text,
  type: (value) => (value === 'spot' ? 'spot' : 'future'),
  base: text,
  quote: text,
  order: integer,
  isPinned: optional(flag, false),
});

const storedItems = storedSetting<readonly WindowSymbol[]>(
  'overlay_window_symbols',
  lenientList(readItem),
  [],
  { of: 'phone' },
);

/** Whether the user has removed all symbols. The recommended ones must not come back then. */
const hasRemovedAllSymbols = storedSetting('overlay_window_user_deleted_all', flag, false, {
  of: 'phone',
});

export const toWindowSymbol = ({ market, symbol }: SymbolRef, order = 0): WindowSymbol => ({
  symbol,
  type: market,
  base: baseCoinOf(market, symbol),
  quote: quoteCoinOf(market, symbol),
  order,
  isPinned: false,
});

export const windowSymbolKey = ({ symbol, type }: Pick<WindowSymbol, 'symbol' | 'type'>) =>
  `${symbol}_${type}`;

const matchesSymbol =
  ({ market, symbol }: SymbolRef) =>
  (item: WindowSymbol) =>
    item.type === market && item.symbol === symbol;

const RECOMMENDED_PER_MARKET = 3;

/**
 * Returns the recommended symbols of a market. The exchange sends a list of them only for the spot
 * market.
 */
function recommendedOf(market: MarketType): readonly SymbolRef[] {
  const pairNames = market === 'spot' ? recommendedPairs.get() : [];
  const listedPairs = pairNames.flatMap((symbol) => findSymbol(market, symbol) ?? []);
  const query = { market, source: 'recommended' } as const;
  const firstSymbols = () => listSymbols(loadedSymbols(market).values(), query, serverNowMs());
  return (listedPairs.length > 0 ? listedPairs : firstSymbols()).slice(0, RECOMMENDED_PER_MARKET);
}

const recommended = (): readonly WindowSymbol[] =>
  MARKET_TYPES.flatMap(recommendedOf).map(toWindowSymbol);

/**
 * Returns the symbols of the window in their order. Until the user changes the list, these are the
 * recommended symbols.
 */
export function windowSymbols(): readonly WindowSymbol[] {
  const ownItems = storedItems.get();
  return ownItems.length > 0 || hasRemovedAllSymbols.get() ? ownItems : recommended();
}

export function useWindowSymbols(): readonly WindowSymbol[] {
  const ownItems = useStoredSetting(storedItems);
  const hasRemovedAll = useStoredSetting(hasRemovedAllSymbols);
  const areLoaded = [
    useSymbolTable('spot', ({ bySymbol }) => bySymbol.size > 0),
    useSymbolTable('future', ({ bySymbol }) => bySymbol.size > 0),
  ];
  return ownItems.length > 0 || hasRemovedAll || !areLoaded.includes(true)
    ? ownItems
    : recommended();
}

/**
 * Calls the listener when the symbols or their order may have changed. Returns the function that
 * stops this.
 */
export function watchWindowSymbols(listener: () => void): () => void {
  const stops = [
    storedItems.subscribe(listener),
    ...MARKET_TYPES.map((market) => watchSymbolTable(market, listener)),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}

function storeItems(items: readonly WindowSymbol[]) {
  hasRemovedAllSymbols.set(items.length === 0);
  storedItems.set(items.map((item, order) => ({ ...item, order })));
}

/**
 * Stores the recommended symbols when the window is first opened, so that the user's list doesn't
 * change later.
 */
export function storeRecommended() {
  const items = windowSymbols();
  if (items.length > 0 && storedItems.get().length === 0) storeItems(items);
}

export function addWindowSymbol(symbolRef: SymbolRef): boolean {
  const items = windowSymbols();
  if (items.some(matchesSymbol(symbolRef))) return false;
  storeItems([...items, toWindowSymbol(symbolRef)]);
  return true;
}

export function removeWindowSymbol(symbolRef: SymbolRef) {
  const items = windowSymbols();
  if (items.some(matchesSymbol(symbolRef)))
    storeItems(items.filter((item) => !matchesSymbol(symbolRef)(item)));
}

/** `to` is the new index in the list without the moved symbol. */
export function moveWindowSymbol(from: number, to: number) {
  const items = windowSymbols();
  const moved = items[from];
  if (moved) storeItems(items.toSpliced(from, 1).toSpliced(to, 0, moved));
}

/** Moves a symbol to the top, above symbols that were pinned before. */
export function pinWindowSymbol(symbolRef: SymbolRef) {
  const items = windowSymbols();
  const pinned = items.find(matchesSymbol(symbolRef));
  if (pinned)
    storeItems([{ ...pinned, isPinned: true }, ...items.filter((item) => item !== pinned)]);
}
