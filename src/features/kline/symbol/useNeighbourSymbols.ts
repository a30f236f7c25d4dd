import { type Listed, type MarketSymbol, quoteCoinOf, useSymbolTable } from '@/data/markets';

const FIRST = ['BTC', 'ETH'];

const rankOf = (symbol: string) => {
  const place = FIRST.findIndex((coin) => symbol.startsWith(coin));
  return place === -1 ? FIRST.length : place;
};

const inWheelOrder = (symbols: readonly string[]): string[] =>
  symbols.toSorted(
    (one, other) => rankOf(one) - rankOf(other) || (one < other ? -1 : Number(one > other)),
  );

/** The symbols with prices in the same coin: BTC, ETH, then by name. */
export function useNeighbourSymbols({ market, symbol }: Listed): readonly string[] {
  const bySymbol: ReadonlyMap<string, MarketSymbol> = useSymbolTable(
    market,
    (table) => table.bySymbol,
  );
  const quote = quoteCoinOf(market, symbol);
  const neighbours = [...bySymbol.values()].filter((known) => known.quote === quote);
  return inWheelOrder(neighbours.map((known) => known.symbol));
}
