import { type Listed, useSymbolName } from '@/data/markets';
import { useText } from '@/texts';
import { useDayFigures } from './useDayFigures';

/** One below the other, beside the price. */
export function DayFigures(listed: Listed) {
  const t = useText();
  const { base, quote } = useSymbolName(listed.market, listed.symbol);
  const { high, low, volume, turnover } = useDayFigures(listed);
  return (
    <dl className="grid min-w-0 grid-cols-[minmax(0,auto)_auto] gap-x-2 gap-y-1 text-11">
      <Figure label={t('market_kLine24hHigh')} value={high} />
      <Figure label={t('market_kLine24hLow')} value={low} />
      <Figure label={t('market_dealVol24', { coin: base })} value={volume} />
      <Figure label={t('market_dealQty24', { coin: quote })} value={turnover} />
    </dl>
  );
}

const Figure = ({ label, value }: { readonly label: string; readonly value: string }) => (
  <>
    <dt className="truncate text-tertiary">{label}</dt>
    <dd dir="ltr" className="text-end tabular-nums">
      {value}
    </dd>
  </>
);
