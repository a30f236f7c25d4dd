import { useSyncExternalStore } from 'react';
import { useStore } from 'zustand';
import { createStore, type StoreApi } from 'zustand/vanilla';
import { serverNowMs } from '@/net/http';
import { onEverySecond } from '@/platform/ticks';
import type { MarketType, SymbolRef } from '../MarketType';
import type { MarketSymbol } from './MarketSymbol';

/** All symbols of one market. */
export interface SymbolTable<Market extends MarketType = MarketType> {
  /** `ready` includes cached symbols; `failed` means that there is nothing to show. */
  readonly status: 'loading' | 'ready' | 'failed';
  readonly bySymbol: ReadonlyMap<string, MarketSymbol<Market>>;
  /** Quote coins, in the order of their tabs. */
  readonly quotes: readonly string[];
}

const createTable = <Market extends MarketType>(): StoreApi<SymbolTable<Market>> =>
  createStore(() => ({ status: 'loading', bySymbol: new Map(), quotes: ['USDT'] }));

export const symbolTables: { readonly [Market in MarketType]: StoreApi<SymbolTable<Market>> } = {
  spot: createTable(),
  future: createTable(),
};

/** For code outside React: returns the symbols that are loaded at the moment. */
export const loadedSymbols = <Market extends MarketType>(
  market: Market,
): SymbolTable<Market>['bySymbol'] => symbolTables[market].getState().bySymbol;

export const findSymbol = <Market extends MarketType>(
  market: Market,
  symbol: string,
): MarketSymbol<Market> | undefined => loadedSymbols(market).get(symbol);

/**
 * Returns the number of coins per unit of a symbol's volume. Undefined if the contract isn't
 * loaded.
 */
export const multiplierOf = ({ market, symbol }: SymbolRef): string | undefined =>
  market === 'spot' ? '1' : findSymbol(market, symbol)?.multiplier;

/**
 * For code outside React: calls the listener when the symbols change. Returns the function that
 * unsubscribes.
 */
export const watchSymbolTable = <Market extends MarketType>(
  market: Market,
  listener: (table: SymbolTable<Market>, previous: SymbolTable<Market>) => void,
): (() => void) => symbolTables[market].subscribe(listener);

export function publishSymbols<Market extends MarketType>(
  market: Market,
  symbols: readonly MarketSymbol<Market>[],
  quotes: readonly string[],
) {
  const bySymbol = new Map(symbols.map((symbol) => [symbol.symbol, symbol]));
  symbolTables[market].setState({ status: 'ready', bySymbol, quotes });
}

/** Marks symbols that have just opened for trading as new, until the symbols are reloaded. */
export function markAsNew(market: MarketType, opened: readonly MarketSymbol[]) {
  const table: StoreApi<SymbolTable> = symbolTables[market];
  const bySymbol = new Map(table.getState().bySymbol);
  for (const symbol of opened) bySymbol.set(symbol.symbol, { ...symbol, isNew: true });
  table.setState({ bySymbol });
}

/** Symbols that are already loaded stay. */
export function reportLoadFailure<Market extends MarketType>(market: Market) {
  const table = symbolTables[market];
  if (table.getState().bySymbol.size === 0) table.setState({ status: 'failed' });
}

export const useSymbolTable = <Market extends MarketType, T>(
  market: Market,
  select: (table: SymbolTable<Market>) => T,
): T => useStore(symbolTables[market], select);

/** Returns undefined while the symbols are loading, or if the symbol isn't listed. */
export const useSymbol = <Market extends MarketType>(
  market: Market,
  symbol: string,
): MarketSymbol<Market> | undefined =>
  useSymbolTable(market, ({ bySymbol }) => bySymbol.get(symbol));

export const useMultiplier = (symbolRef: SymbolRef): string | undefined =>
  useSymbolTable(symbolRef.market, () => multiplierOf(symbolRef));

/** Returns the quote coins of a market, in the order of their tabs. */
export const useQuoteCoins = (market: MarketType): readonly string[] =>
  useSymbolTable(market, ({ quotes }) => quotes);

/** Uses the exchange's clock. An unknown symbol counts as open. */
export function useIsOpenForTrading(market: MarketType, symbol: string): boolean {
  const openTime = useSymbol(market, symbol)?.openTime ?? 0;
  return useSyncExternalStore(onEverySecond, () => openTime <= serverNowMs());
}
