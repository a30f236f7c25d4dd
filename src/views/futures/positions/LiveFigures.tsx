/*
 * Renders the figures of a position that follow the market, each as a small component that reads
 * its own live data from hooks. Mark price, profit and return rate are fetched by position, while
 * the daily change comes from the ticker of the position's symbol. Profit and return rate both
 * come from `usePositionProfit`. They are turned into signed text first, and that text then
 * decides the colour.
 */
import { type FuturesPosition, useMarkPrice, usePositionProfit } from '@/data/futures/account';
import { useFullTicker, useSymbol } from '@/data/markets';
import type { RoundingMode } from '@/lib/decimal';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { PriceChangeText } from '@/ui-kit/PriceChange/PriceChangeText';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { contractFormatters, signedPercentText } from '../labels/contractFormatters';

// Each figure that changes with the price is a component of its own, so that a price update doesn't
// re-render the whole card.

interface LiveFigureProps {
  readonly position: FuturesPosition;
}

export function MarkPrice({ position }: LiveFigureProps) {
  const format = contractFormatters(useSymbol('future', position.symbol));
  return <span dir="ltr">{format.price(useMarkPrice(position))}</span>;
}

/** Mark price, with the change of the last price within a day. */
export function MarkPriceWithChange({ position }: LiveFigureProps) {
  const { symbol } = position;
  const contract = useSymbol('future', symbol);
  // The selector picks only the daily change from the ticker and copes with a ticker that isn't
  // there yet.
  const rate = useFullTicker('future', symbol, (ticker) => ticker?.rose);
  return (
    <span className="flex min-w-0 items-baseline gap-1.5">
      <PriceText
        price={useMarkPrice(position)?.toString()}
        decimals={contract?.pricePrecision}
        className="font-bold text-14"
      />
      <PriceChangeText rate={rate} className="text-11" />
    </span>
  );
}

export function UnrealisedProfit({ position }: LiveFigureProps) {
  const { profit } = usePositionProfit(position);
  // The colour below is chosen from this finished text and not from the number, so it matches the
  // sign that the user reads.
  const text = contractFormatters(useSymbol('future', position.symbol)).signedMoney(profit);
  return (
    <span dir="ltr" className={signedValueColour(text)}>
      {text}
    </span>
  );
}

interface ReturnRateProps extends LiveFigureProps {
  /**
   * Required even though it may be undefined, so that each caller decides on the rounding
   * deliberately.
   */
  readonly rounding: RoundingMode | undefined;
}

export function ReturnRate({ position, rounding }: ReturnRateProps) {
  const text = signedPercentText(usePositionProfit(position).returnRate, rounding);
  return (
    <span dir="ltr" className={signedValueColour(text)}>
      {text}
    </span>
  );
}
