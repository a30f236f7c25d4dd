import { type Listed, useSymbolName } from '@/data/markets';
import { useText } from '@/texts';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { useDayFigures } from './useDayFigures';

/** One below the other, beside the price. */
export function DayFigures(listed: Listed) {
  const t = useText();
  const { base, quote } = useSymbolName(listed.market, listed.symbol);
  const { high, low, volume, turnover } = useDayFigures(listed);
  return (
    <div className="-my-0.5 min-w-0 max-w-1/2">
      <LabelFigure size="small" label={t('market_kLine24hHigh')} value={high} />
      <LabelFigure size="small" label={t('market_kLine24hLow')} value={low} />
      <LabelFigure size="small" label={t('market_dealVol24', { coin: base })} value={volume} />
      <LabelFigure size="small" label={t('market_dealQty24', { coin: quote })} value={turnover} />
    </div>
  );
}
