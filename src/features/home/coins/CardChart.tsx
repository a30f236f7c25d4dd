import { type Listed, useMiniChart, useTicker } from '@/data/markets';
import { Sparkline } from '@/ui-kit/Sparkline/Sparkline';

/** The last day of a price, in the colour of what it has come to. */
export function CardChart({ market, symbol }: Listed) {
  const chart = useMiniChart(market, symbol);
  const hasFallen = useTicker(market, symbol, (ticker) => ticker?.rose.startsWith('-'));
  if (!chart || chart.length < 4) return null;
  return (
    <Sparkline
      values={chart.map(Number)}
      width={58}
      height={26}
      className={`animate-fade-in ${hasFallen ? 'text-fall' : 'text-rise'}`}
    />
  );
}
