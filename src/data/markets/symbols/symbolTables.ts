import { useSyncExternalStore } from 'react';
import { useStore } from 'zustand';
import { createStore, type StoreApi } from 'zustand/vanilla';
import { serverNowMs } from '@/net/http';
import { onEverySecond } from '@/platform/ticks';
import type { Listed, MarketType } from '../MarketType';
import type { MarketSymbol } from './MarketSymbol';

/** Everything that is listed on one market. */
export interface SymbolTable<Market extends MarketType = MarketType> {
  /** What was kept from an earlier run counts as ready; "failed" has nothing to show. */
  readonly status: 'loading' | 'ready' | 'failed';
  readonly bySymbol: ReadonlyMap<string, MarketSymbol<Market>>;
  /** The coins in which prices are given, in the order of their tabs. */
  readonly quotes: readonly string[];
}

const emptyTable = <Market extends MarketType>(): StoreApi<SymbolTable<Market>> =>
  createStore(() => ({ status: 'loading', bySymbol: new Map(), quotes: ['USDT'] }));

export const symbolTables: { readonly [Market in MarketType]: StoreApi<SymbolTable<Market>> } = {
  spot: emptyTable(),
  future: emptyTable(),
};

/** For code outside views: what is known at this moment. */
export const knownSymbols = <Market extends MarketType>(
  market: Market,
): SymbolTable<Market>['bySymbol'] => symbolTables[market].getState().bySymbol;

export const findSymbol = <Market extends MarketType>(
  market: Market,
  symbol: string,
): MarketSymbol<Market> | undefined => knownSymbols(market).get(symbol);

/** Coins in one unit of a symbol's volume; undefined while the contract isn't known. */
export const multiplierOf = ({ market, symbol }: Listed): string | undefined =>
  market === 'spot' ? '1' : findSymbol(market, symbol)?.multiplier;

/** For code outside views. Answers how to stop listening. */
export const onSymbolTable = <Market extends MarketType>(
  market: Market,
  listener: (table: SymbolTable<Market>, before: SymbolTable<Market>) => void,
): (() => void) => symbolTables[market].subscribe(listener);

export function publishSymbols<Market extends MarketType>(
  market: Market,
  symbols: readonly MarketSymbol<Market>[],
  quotes: readonly string[],
) {
  const bySymbol = new Map(symbols.map((one) => [one.symbol, one]));
  symbolTables[market].setState({ status: 'ready', bySymbol, quotes });
}

/** Those that have just opened, until the symbols are loaded again. */
export function countAsNew(market: MarketType, opened: readonly MarketSymbol[]) {
  const table: StoreApi<SymbolTable> = symbolTables[market];
  const bySymbol = new Map(table.getState().bySymbol);
  for (const one of opened) bySymbol.set(one.symbol, { ...one, isNew: true });
  table.setState({ bySymbol });
}

/** What was there before stays. */
export function reportNoSymbols<Market extends MarketType>(market: Market) {
  const table = symbolTables[market];
  if (table.getState().bySymbol.size === 0) table.setState({ status: 'failed' });
}

export const useSymbolTable = <Market extends MarketType, T>(
  market: Market,
  select: (table: SymbolTable<Market>) => T,
): T => useStore(symbolTables[market], select);

/** Undefined while the symbols are loading, and for one that isn't listed. */
export const useSymbol = <Market extends MarketType>(
  market: Market,
  symbol: string,
): MarketSymbol<Market> | undefined =>
  useSymbolTable(market, ({ bySymbol }) => bySymbol.get(symbol));

export const useMultiplier = (listed: Listed): string | undefined =>
  useSymbolTable(listed.market, () => multiplierOf(listed));

/** The coins in which a market gives its prices, in the order of their tabs. */
export const useQuoteCoins = (market: MarketType): readonly string[] =>
  useSymbolTable(market, ({ quotes }) => quotes);

/** By the exchange's clock; an unknown symbol counts as open. */
export function useIsOpenForTrading(market: MarketType, symbol: string): boolean {
  const openTime = useSymbol(market, symbol)?.openTime ?? 0;
  return useSyncExternalStore(onEverySecond, () => openTime <= serverNowMs());
}
