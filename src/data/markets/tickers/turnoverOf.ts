import { toDecimalOrZero } from '@/lib/decimal';
import type { Listed } from '../Listed';
import { findSymbol } from '../symbols/symbolTables';
import type { Ticker } from './Ticker';

/** Coins in one unit of a symbol's volume. */
export const multiplierOf = ({ market, symbol }: Listed): string =>
  findSymbol(market, symbol)?.multiplier ?? '1';

/** Turnover in the quote coin; empty while it isn't known. */
export const turnoverOf = (listed: Listed, ticker: Ticker | undefined): string =>
  ticker?.amount ? toDecimalOrZero(ticker.amount).times(multiplierOf(listed)).toString() : '';
