/*
 * Selects 24-hour figures from the full ticker and returns them as texts. Prices are formatted
 * with the symbol's decimals, amounts in compact form.
 */
import { type FullTicker, type Listed, useFullTicker, useMultiplier } from '@/data/markets';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCompact, formatDecimal } from '@/lib/numbers';
import { usePricePrecision } from '@/views/market';

type Format = (value: string) => string;

/**
 * Returns a selector that gives "--" for a missing ticker or an absent or empty field, so `format`
 * receives only non-empty texts.
 */
const figure = (name: 'high' | 'low' | 'vol' | 'amount', format: Format) => (ticker?: FullTicker) =>
  ticker?.[name] ? format(ticker[name]) : '--';

/** What a symbol did in the last 24 hours, as texts. */
export function useDayFigures({ market, symbol }: Listed) {
  const places = usePricePrecision(market, symbol);
  const multiplier = useMultiplier({ market, symbol });
  const price: Format = (value) => formatDecimal(value, places);
  // Can't be computed before the multiplier is known, hence "--" until then.
  const amount: Format = (value) =>
    multiplier ? formatCompact(toDecimalOrZero(value).times(multiplier)) : '--';
  return {
    high: useFullTicker(market, symbol, figure('high', price)),
    low: useFullTicker(market, symbol, figure('low', price)),
    volume: useFullTicker(market, symbol, figure('vol', amount)),
    turnover: useFullTicker(market, symbol, figure('amount', amount)),
  };
}
