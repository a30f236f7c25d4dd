/*
 * Turns the full ticker of a symbol into four display texts and lists them in a narrow column.
 * `useDayFigures` does the reading and formatting, so that other headers can show the same texts
 * in their own layout; `DayFigures` only adds labels with the coin names.
 */
import {
  type FullTicker,
  type SymbolRef,
  turnoverOf,
  useFullTicker,
  useMultiplier,
  useSymbolCoins,
} from '@/data/markets';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCompact, formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { usePricePrecision } from '@/views/markets';

/** 24-hour figures, one below the other. */
export function DayFigures(symbolRef: SymbolRef) {
  const t = useText();
  const { base, quote } = useSymbolCoins(symbolRef.market, symbolRef.symbol);
  const { high, low, volume, turnover } = useDayFigures(symbolRef);
  return (
    <div className="-my-0.5 min-w-0 max-w-1/2">
      <LabelledValue size="small" label={t('market_dealVol24', { coin: base })} value={volume} />
      <LabelledValue size="small" label={t('market_dealQty24', { coin: quote })} value={turnover} />
      <LabelledValue size="small" label={t('market_kLine24hHigh')} value={high} />
      <LabelledValue size="small" label={t('market_kLine24hLow')} value={low} />
    </div>
  );
}

type Format = (value: string) => string;

/**
 * Builds a selector for `useFullTicker`. A missing ticker, a missing field and an empty string all
 * give "--", while the text "0" is not empty and is formatted like other numbers.
 */
const formatFigure = (name: 'high' | 'low' | 'vol', format: Format) => (ticker?: FullTicker) =>
  ticker?.[name] ? format(ticker[name]) : '--';

/** Returns a symbol's figures for the last 24 hours, formatted. Unknown figures are "--". */
export function useDayFigures({ market, symbol }: SymbolRef) {
  const decimals = usePricePrecision(market, symbol);
  const multiplier = useMultiplier({ market, symbol });
  const price: Format = (value) => formatDecimal(value, decimals);
  // Volume is scaled by the symbol's multiplier: 2500 with a multiplier of 0.01 becomes 25.
  // Without a multiplier the result would be wrong by that factor, so "--" is shown instead.
  const amount: Format = (value) =>
    multiplier ? formatCompact(toDecimalOrZero(value).times(multiplier)) : '--';
  return {
    high: useFullTicker(market, symbol, formatFigure('high', price)),
    low: useFullTicker(market, symbol, formatFigure('low', price)),
    volume: useFullTicker(market, symbol, formatFigure('vol', amount)),
    turnover: useFullTicker(market, symbol, (ticker) => {
      const turnover = turnoverOf({ market, symbol }, ticker);
      // Compares with null, so that a turnover of zero still counts as known.
      return turnover === null ? '--' : formatCompact(turnover);
    }),
  };
}
