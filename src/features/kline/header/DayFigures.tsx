import {
  type FullTicker,
  type Listed,
  turnoverOf,
  useFullTicker,
  useMultiplier,
  useSymbolName,
} from '@/data/markets';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCompact, formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { usePricePrecision } from '@/views/markets';

/** One below the other, beside the price. */
export function DayFigures(listed: Listed) {
  const t = useText();
  const { base, quote } = useSymbolName(listed.market, listed.symbol);
  const { high, low, volume, turnover } = useDayFigures(listed);
  return (
    <div className="-my-0.5 min-w-0 max-w-1/2">
      <LabelFigure size="small" label={t('market_dealVol24', { coin: base })} value={volume} />
      <LabelFigure size="small" label={t('market_dealQty24', { coin: quote })} value={turnover} />
      <LabelFigure size="small" label={t('market_kLine24hHigh')} value={high} />
      <LabelFigure size="small" label={t('market_kLine24hLow')} value={low} />
    </div>
  );
}

type Format = (value: string) => string;

const figure = (name: 'high' | 'low' | 'vol', format: Format) => (ticker?: FullTicker) =>
  ticker?.[name] ? format(ticker[name]) : '--';

/** What a symbol did in the last 24 hours, as texts. */
export function useDayFigures({ market, symbol }: Listed) {
  const places = usePricePrecision(market, symbol);
  const multiplier = useMultiplier({ market, symbol });
  const price: Format = (value) => formatDecimal(value, places);
  const amount: Format = (value) =>
    multiplier ? formatCompact(toDecimalOrZero(value).times(multiplier)) : '--';
  return {
    high: useFullTicker(market, symbol, figure('high', price)),
    low: useFullTicker(market, symbol, figure('low', price)),
    volume: useFullTicker(market, symbol, figure('vol', amount)),
    turnover: useFullTicker(market, symbol, (ticker) => {
      const turnover = turnoverOf({ market, symbol }, ticker);
      return turnover === null ? '--' : formatCompact(turnover);
    }),
  };
}
