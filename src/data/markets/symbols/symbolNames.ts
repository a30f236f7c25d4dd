import { coinShownAs, findCoin, useCoin } from '../coins/coinStore';
import type { MarketType } from '../MarketType';
import type { MarketSymbol } from './MarketSymbol';
import { findSymbol, useSymbol } from './symbolTables';

const USUAL_QUOTE = 'USDT';
/** The longest first: "USD" ends none of the others. */
const QUOTE_ENDINGS = ['USDT', 'USDC', 'USD'];

export interface SymbolName {
  readonly base: string;
  /** Empty when the symbol can't be taken apart. */
  readonly quote: string;
}

/** BTCUSDT or BTC/USDT as "BTC" and "USDT", by its letters. */
export function splitSymbolName(text: string): SymbolName {
  const name = text.trim();
  const [base = '', quote] = name.split('/', 2);
  if (quote !== undefined) return { base, quote };
  const ending = QUOTE_ENDINGS.find((coin) => name !== coin && name.toUpperCase().endsWith(coin));
  const length = name.length - (ending?.length ?? 0);
  return { base: name.slice(0, length), quote: name.slice(length) };
}

/** For code outside views; these answer at any time, also for a symbol that isn't known yet. */
export const baseCoinOf = (market: MarketType, symbol: string): string =>
  findSymbol(market, symbol)?.base || splitSymbolName(symbol).base;

export const quoteCoinOf = (market: MarketType, symbol: string): string =>
  findSymbol(market, symbol)?.quote || splitSymbolName(symbol).quote || USUAL_QUOTE;

export function useSymbolName(market: MarketType, symbol: string): SymbolName {
  const known = useSymbol(market, symbol);
  return known?.base ? known : splitSymbolName(symbol);
}

/** A contract's whole symbol, in two parts: 1000SATS and USDT, BTC and USDT-0326. */
export function contractWords(symbol: string, quote: string): [string, string] {
  const at = symbol.lastIndexOf(quote);
  return at < 0 ? [symbol, ''] : [symbol.slice(0, at), symbol.slice(at)];
}

/**
 * The coin that is traded, by its own name. `base` is for the user's eyes: a renamed coin can have the name of
 * another one there, while the symbol tells them apart.
 */
export function tradedCoin({ symbol, base, quote }: MarketSymbol): string {
  const inSymbol = symbol.slice(0, -quote.length);
  // Symbols are in capitals: USDe and USDE would be one.
  const isSame = base.toUpperCase() === inSymbol;
  const coin = findCoin(isSame ? base : inSymbol) ?? findCoin(base);
  return coin?.name ?? coinShownAs(base);
}

/** The address of the base coin's picture; undefined when there is none. */
export function useSymbolIcon(market: MarketType, symbol: string): string | undefined {
  const known = useSymbol(market, symbol);
  return useCoin(known ? tradedCoin(known) : splitSymbolName(symbol).base)?.icon;
}
