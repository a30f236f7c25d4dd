import { type FuturesPosition, useMarkPrice, usePositionProfit } from '@/data/futures/account';
import { useFullTicker, useSymbol } from '@/data/markets';
import type { RoundingMode } from '@/lib/decimal';
import { ChangeText } from '@/ui-kit/Change/ChangeText';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { contractFigures, signedPercentText } from '../labels/contractFigures';

/**
 * What moves with the price. Each is drawn again by itself, while the card around it rests.
 */
interface OfPosition {
  readonly position: FuturesPosition;
}

export function MarkPrice({ position }: OfPosition) {
  const figures = contractFigures(useSymbol('future', position.symbol));
  return <span dir="ltr">{figures.price(useMarkPrice(position))}</span>;
}

/** With the day's change. */
export function LivePrice({ position }: OfPosition) {
  const { symbol } = position;
  const contract = useSymbol('future', symbol);
  const rate = useFullTicker('future', symbol, (ticker) => ticker?.rose);
  return (
    <span className="flex min-w-0 items-baseline gap-1.5">
      <PriceText
        price={useMarkPrice(position)?.toString()}
        places={contract?.pricePrecision}
        className="font-bold text-14"
      />
      <ChangeText rate={rate} className="text-11" />
    </span>
  );
}

export function UnrealisedProfit({ position }: OfPosition) {
  const { profit } = usePositionProfit(position);
  const text = contractFigures(useSymbol('future', position.symbol)).signedMoney(profit);
  return (
    <span dir="ltr" className={signedValueColour(text)}>
      {text}
    </span>
  );
}

interface ReturnRateProps extends OfPosition {
  readonly rounding: RoundingMode | undefined;
}

export function ReturnRate({ position, rounding }: ReturnRateProps) {
  const text = signedPercentText(usePositionProfit(position).share, rounding);
  return (
    <span dir="ltr" className={signedValueColour(text)}>
      {text}
    </span>
  );
}
