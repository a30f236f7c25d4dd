import { coinNameByDisplayName, findCoin, useCoin } from '../coins/coinStore';
import type { MarketType } from '../MarketType';
import type { MarketSymbol } from './MarketSymbol';
import { findSymbol, useSymbol } from './symbolTables';

const DEFAULT_QUOTE = 'USDT';
/** If one name ends with another, the longer one must come first. */
const QUOTE_ENDINGS = ['USDT', 'USDC', 'USD'];

export interface SymbolCoins {
  readonly base: string;
  /** Empty if the symbol can't be split. */
  readonly quote: string;
}

/** Splits "BTCUSDT" or "BTC/USDT" into "BTC" and "USDT", without looking up the symbol. */
export function splitSymbolName(text: string): SymbolCoins {
  const name = text.trim();
  const [base = '', quote] = name.split('/', 2);
  if (quote !== undefined) return { base, quote };
  const ending = QUOTE_ENDINGS.find((coin) => name !== coin && name.toUpperCase().endsWith(coin));
  const length = name.length - (ending?.length ?? 0);
  return { base: name.slice(0, length), quote: name.slice(length) };
}

/** For code outside React. Also works for symbols that aren't loaded yet. */
export const baseCoinOf = (market: MarketType, symbol: string): string =>
  findSymbol(market, symbol)?.base || splitSymbolName(symbol).base;

export const quoteCoinOf = (market: MarketType, symbol: string): string =>
  findSymbol(market, symbol)?.quote || splitSymbolName(symbol).quote || DEFAULT_QUOTE;

export function useSymbolCoins(market: MarketType, symbol: string): SymbolCoins {
  const marketSymbol = useSymbol(market, symbol);
  return marketSymbol?.base ? marketSymbol : splitSymbolName(symbol);
}

/**
 * Splits a contract's symbol into two parts for display: "1000SATS" and "USDT", or "BTC" and
 * "USDT-0326".
 */
export function splitContractSymbol(symbol: string, quote: string): [string, string] {
  const index = symbol.lastIndexOf(quote);
  return index < 0 ? [symbol, ''] : [symbol.slice(0, index), symbol.slice(index)];
}

/**
 * Returns the name of the traded coin. `base` is only its display name: a renamed coin can be
 * displayed under the name of another coin, while their symbols differ.
 */
export function tradedCoin({ symbol, base, quote }: MarketSymbol): string {
  const nameInSymbol = symbol.slice(0, -quote.length);
  // Symbols are in capitals, and can't distinguish USDe from USDE.
  const isNameInSymbol = base.toUpperCase() === nameInSymbol;
  const coin = findCoin(isNameInSymbol ? base : nameInSymbol) ?? findCoin(base);
  return coin?.name ?? coinNameByDisplayName(base);
}

/** Returns the URL of the base coin's icon. Undefined if there is none. */
export function useSymbolIcon(market: MarketType, symbol: string): string | undefined {
  const marketSymbol = useSymbol(market, symbol);
  return useCoin(marketSymbol ? tradedCoin(marketSymbol) : splitSymbolName(symbol).base)?.icon;
}
