import { useState } from 'react';
import { type Listed, type MarketSymbol, quoteCoinOf, useSymbolTable } from '@/data/markets';
import { serverNowMs } from '@/net/http';

const FIRST = ['BTC', 'ETH'];

const rankOf = (symbol: string) => {
  const place = FIRST.findIndex((coin) => symbol.startsWith(coin));
  return place === -1 ? FIRST.length : place;
};

const inWheelOrder = (symbols: readonly string[]): string[] =>
  symbols.toSorted(
    (one, other) => rankOf(one) - rankOf(other) || (one < other ? -1 : Number(one > other)),
  );

/** The symbols that are open for trading against the same coin: BTC, ETH, then by name. */
export function useNeighbourSymbols({ market, symbol }: Listed): readonly string[] {
  const bySymbol: ReadonlyMap<string, MarketSymbol> = useSymbolTable(
    market,
    (table) => table.bySymbol,
  );
  const quote = quoteCoinOf(market, symbol);
  // A symbol that opens meanwhile can wait: the list is sorted in every frame if the time changes.
  const [now] = useState(serverNowMs);
  const neighbours = [...bySymbol.values()].filter(
    (known) => known.quote === quote && (known.openTime <= now || known.symbol === symbol),
  );
  return inWheelOrder(neighbours.map((known) => known.symbol));
}
