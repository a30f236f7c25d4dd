import { recommendedPairs } from '@/data/home';
import {
  baseCoinOf,
  findSymbol,
  knownSymbols,
  type Listed,
  listSymbols,
  MARKET_TYPES,
  type MarketType,
  onSymbolTable,
  quoteCoinOf,
  useSymbolTable,
} from '@/data/markets';
import { flag, integer, lenientList, optional, record, text } from '@/lib/read';
import { serverNowMs } from '@/net/http';
import { storedChoice, useChoice } from '@/platform/storage';
import type { WindowSymbol } from '@/windowPage/protocol';

const readItem = record<WindowSymbol>({
  symbol: text,
  type: (value) => (value === 'spot' ? 'spot' : 'future'),
  base: text,
  quote: text,
  order: integer,
  isPinned: optional(flag, false),
});

const stored = storedChoice<readonly WindowSymbol[]>(
  'overlay_window_symbols',
  lenientList(readItem),
  [],
  { of: 'phone' },
);

/** The user wants none: the recommended ones don't come back. */
const isEmptied = storedChoice('overlay_window_user_deleted_all', flag, false, { of: 'phone' });

export const itemOf = ({ market, symbol }: Listed, order = 0): WindowSymbol => ({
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
  ({ market, symbol }: Listed) =>
  (item: WindowSymbol) =>
    item.type === market && item.symbol === symbol;

const RECOMMENDED = 3;

/** Of the spot market the exchange names them. */
function recommendedOf(market: MarketType): readonly Listed[] {
  const named = market === 'spot' ? recommendedPairs.get() : [];
  const known = named.flatMap((symbol) => findSymbol(market, symbol) ?? []);
  const query = { market, source: 'recommended' } as const;
  const first = () => listSymbols(knownSymbols(market).values(), query, serverNowMs());
  return (known.length > 0 ? known : first()).slice(0, RECOMMENDED);
}

const recommended = (): readonly WindowSymbol[] => MARKET_TYPES.flatMap(recommendedOf).map(itemOf);

/** The pairs of the window in their order: those that the exchange recommends, until the user chooses. */
export function windowSymbols(): readonly WindowSymbol[] {
  const chosen = stored.get();
  return chosen.length > 0 || isEmptied.get() ? chosen : recommended();
}

export function useWindowSymbols(): readonly WindowSymbol[] {
  const chosen = useChoice(stored);
  const hasNone = useChoice(isEmptied);
  const isKnown = [
    useSymbolTable('spot', ({ bySymbol }) => bySymbol.size > 0),
    useSymbolTable('future', ({ bySymbol }) => bySymbol.size > 0),
  ];
  return chosen.length > 0 || hasNone || !isKnown.includes(true) ? chosen : recommended();
}

/** Tells when other pairs, or another order, may be there. Answers how to stop. */
export function watchWindowSymbols(listener: () => void): () => void {
  const stops = [
    stored.subscribe(listener),
    ...MARKET_TYPES.map((market) => onSymbolTable(market, listener)),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}

function keep(items: readonly WindowSymbol[]) {
  isEmptied.set(items.length === 0);
  stored.set(items.map((item, order) => ({ ...item, order })));
}

/** What was recommended when the window first came stays the user's list. */
export function keepRecommended() {
  const items = windowSymbols();
  if (items.length > 0 && stored.get().length === 0) keep(items);
}

export function addWindowSymbol(listed: Listed): boolean {
  const items = windowSymbols();
  if (items.some(isOf(listed))) return false;
  keep([...items, itemOf(listed)]);
  return true;
}

export function removeWindowSymbol(listed: Listed) {
  const items = windowSymbols();
  if (items.some(isOf(listed))) keep(items.filter((item) => !isOf(listed)(item)));
}

/** `to` is the place in the list without the pair. */
export function moveWindowSymbol(from: number, to: number) {
  const items = windowSymbols();
  const moved = items[from];
  if (moved) keep(items.toSpliced(from, 1).toSpliced(to, 0, moved));
}

/** To the top, above those that were pinned before. */
export function pinWindowSymbol(listed: Listed) {
  const items = windowSymbols();
  const pinned = items.find(isOf(listed));
  if (pinned) keep([{ ...pinned, isPinned: true }, ...items.filter((item) => item !== pinned)]);
}
