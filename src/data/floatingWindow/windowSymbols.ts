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

const stored = storedSetting<readonly WindowSymbol[]>(
  'overlay_window_symbols',
  lenientList(readItem),
  [],
  { of: 'phone' },
);

/** Whether the user has removed all pairs. The recommended ones must not come back then. */
const isEmptied = storedSetting('overlay_window_user_deleted_all', flag, false, { of: 'phone' });

export const toWindowSymbol = ({ market, symbol }: SymbolRef, order = 0): WindowSymbol => ({
  symbol,
  type: market,
  base: baseCoinOf(market, symbol),
  quote: quoteCoinOf(market, symbol),
  order,
  isPinned: false,
});

export const keyOf = ({ symbol, type }: Pick<WindowSymbol, 'symbol' | 'type'>) =>
  `${symbol}_${type}`;

const isOf =
  ({ market, symbol }: SymbolRef) =>
  (item: WindowSymbol) =>
    item.type === market && item.symbol === symbol;

const RECOMMENDED = 3;

/**
 * Returns the recommended pairs of a market. The exchange sends a list of them only for the spot
 * market.
 */
function recommendedOf(market: MarketType): readonly SymbolRef[] {
  const named = market === 'spot' ? recommendedPairs.get() : [];
  const known = named.flatMap((symbol) => findSymbol(market, symbol) ?? []);
  const query = { market, source: 'recommended' } as const;
  const first = () => listSymbols(loadedSymbols(market).values(), query, serverNowMs());
  return (known.length > 0 ? known : first()).slice(0, RECOMMENDED);
}

const recommended = (): readonly WindowSymbol[] =>
  MARKET_TYPES.flatMap(recommendedOf).map(toWindowSymbol);

/**
 * Returns the pairs of the window in their order. Until the user changes the list, these are the
 * recommended pairs.
 */
export function windowSymbols(): readonly WindowSymbol[] {
  const chosen = stored.get();
  return chosen.length > 0 || isEmptied.get() ? chosen : recommended();
}

export function useWindowSymbols(): readonly WindowSymbol[] {
  const chosen = useStoredSetting(stored);
  const hasNone = useStoredSetting(isEmptied);
  const isKnown = [
    useSymbolTable('spot', ({ bySymbol }) => bySymbol.size > 0),
    useSymbolTable('future', ({ bySymbol }) => bySymbol.size > 0),
  ];
  return chosen.length > 0 || hasNone || !isKnown.includes(true) ? chosen : recommended();
}

/**
 * Calls the listener when the pairs or their order may have changed. Returns the function that
 * stops this.
 */
export function watchWindowSymbols(listener: () => void): () => void {
  const stops = [
    stored.subscribe(listener),
    ...MARKET_TYPES.map((market) => watchSymbolTable(market, listener)),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}

function keep(items: readonly WindowSymbol[]) {
  isEmptied.set(items.length === 0);
  stored.set(items.map((item, order) => ({ ...item, order })));
}

/**
 * Stores the recommended pairs when the window is first opened, so that the user's list doesn't
 * change later.
 */
export function keepRecommended() {
  const items = windowSymbols();
  if (items.length > 0 && stored.get().length === 0) keep(items);
}

export function addWindowSymbol(listed: SymbolRef): boolean {
  const items = windowSymbols();
  if (items.some(isOf(listed))) return false;
  keep([...items, toWindowSymbol(listed)]);
  return true;
}

export function removeWindowSymbol(listed: SymbolRef) {
  const items = windowSymbols();
  if (items.some(isOf(listed))) keep(items.filter((item) => !isOf(listed)(item)));
}

/** `to` is the new position in the list without the pair. */
export function moveWindowSymbol(from: number, to: number) {
  const items = windowSymbols();
  const moved = items[from];
  if (moved) keep(items.toSpliced(from, 1).toSpliced(to, 0, moved));
}

/** Moves a pair to the top, above those that were pinned before. */
export function pinWindowSymbol(listed: SymbolRef) {
  const items = windowSymbols();
  const pinned = items.find(isOf(listed));
  if (pinned) keep([{ ...pinned, isPinned: true }, ...items.filter((item) => item !== pinned)]);
}
