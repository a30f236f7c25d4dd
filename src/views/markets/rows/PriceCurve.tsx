/*
 * Turns the mini chart of a symbol into a sparkline, coloured by the change of its ticker. If that
 * gives no colour, the curve is drawn in the colour of a rise.
 */
import { type SymbolRef, useMiniChart, useTicker } from '@/data/markets';
import { formatChangePercent } from '@/lib/numbers';
import { Sparkline } from '@/ui-kit/Sparkline/Sparkline';
import { priceChangeColour } from '@/ui-kit/theme/priceColours';

interface PriceCurveProps extends SymbolRef {
  readonly width: number;
}

/** Price curve of the last 24 hours, in the colour of the price change. */
export function PriceCurve({ market, symbol, width }: PriceCurveProps) {
  const chart = useMiniChart(market, symbol);
  const colour = useTicker(market, symbol, (ticker) =>
    priceChangeColour(formatChangePercent(ticker?.rose)),
  );
  // Three points or fewer draw nothing. This has to stay below the hooks, which must run on each
  // render.
  if (!chart || chart.length < 4) return null;
  return (
    <Sparkline
      values={chart.map(Number)}
      width={width}
      height={26}
      className={`animate-fade-in ${colour ?? 'text-rise'}`}
    />
  );
}
