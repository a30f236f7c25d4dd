import { type Listed, useMiniChart, useTicker } from '@/data/markets';
import { Sparkline } from '@/ui-kit/Sparkline/Sparkline';

interface PriceCurveProps extends Listed {
  readonly width: number;
}

/** The last day of a price, in the colour of what it has come to. */
export function PriceCurve({ market, symbol, width }: PriceCurveProps) {
  const chart = useMiniChart(market, symbol);
  const hasFallen = useTicker(market, symbol, (ticker) => ticker?.rose.startsWith('-'));
  if (!chart || chart.length < 4) return null;
  return (
    <Sparkline
      values={chart.map(Number)}
      width={width}
      height={26}
      className={`animate-fade-in ${hasFallen ? 'text-fall' : 'text-rise'}`}
    />
  );
}
