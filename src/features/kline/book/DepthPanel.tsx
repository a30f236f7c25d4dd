/*
 * Shows a symbol's order book as a depth chart with a legend above it. The symbol's details come
 * first, because they supply the price step for the book and the multiplier for the curves. Each
 * side is then summed up separately and handed to the chart.
 */
import { type SymbolRef, useOrderBook, useSymbol } from '@/data/markets';
import { useText } from '@/texts';
import { TableSkeleton } from '@/ui-kit/Skeleton/TableSkeleton';
import { DepthChart } from './DepthChart';
import { depthCurve } from './depthCurve';

/** Depth chart of the order book, at the first price step that the exchange lists. */
export function DepthPanel({ market, symbol }: SymbolRef) {
  const t = useText();
  const marketSymbol = useSymbol(market, symbol);
  // Hooks must run on every render, so this can't wait for the symbol; until a step is known, an
  // empty one is passed.
  const book = useOrderBook(market, symbol, marketSymbol?.depthSteps[0] ?? '');
  if (!book || !marketSymbol) return <TableSkeleton rows={6} />;
  // Turns quantities into coins: 3 and then 2 with a multiplier of '0.1' give totals of 0.3 and
  // 0.5.
  const { multiplier } = marketSymbol;
  return (
    <div className="py-3">
      <div className="flex justify-center gap-4 text-11 text-secondary">
        <Legend text={t('market_bidSide')} colour="bg-rise" />
        <Legend text={t('market_askSide')} colour="bg-fall" />
      </div>
      <DepthChart
        marketSymbol={marketSymbol}
        bids={depthCurve(book.bids, multiplier)}
        asks={depthCurve(book.asks, multiplier)}
      />
    </div>
  );
}

const Legend = ({ text, colour }: { readonly text: string; readonly colour: string }) => (
  <span className="flex items-center gap-1">
    <span className={`size-2 rounded-xs ${colour}`} />
    {text}
  </span>
);
