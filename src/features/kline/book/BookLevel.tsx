import { formatPriceToStep, type MarketSymbol, type OrderBookLevel } from '@/data/markets';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCompact, formatDecimal, splitCompactUnit } from '@/lib/numbers';

const LOOKS = {
  bid: { text: 'text-rise', bar: 'bg-rise/15' },
  ask: { text: 'text-fall', bar: 'bg-fall/15' },
};

interface BookLevelProps {
  readonly side: keyof typeof LOOKS;
  /** Undefined where the other side of the book has more levels. */
  readonly level: OrderBookLevel | undefined;
  /** The largest quantity of the side. */
  readonly largest: number;
  readonly step: string;
  readonly known: MarketSymbol;
  /** On the right of a whole book, where the prices of both sides meet in the middle. */
  readonly priceFirst?: boolean;
}

/** Price and quantity; the bar behind them compares the quantity with the largest one. */
export function BookLevel({
  side,
  level: [price, quantity] = ['', ''],
  largest,
  step,
  known,
  priceFirst = false,
}: BookLevelProps) {
  const share = quantity && largest > 0 ? Number(quantity) / largest : 0;
  const { bar, text } = LOOKS[side];
  return (
    <span className="relative min-w-0 flex-1 overflow-clip">
      <span
        style={{ transform: `scaleX(${share})` }}
        className={`absolute inset-0 transition-transform duration-500 ease-in-out ${bar} ${priceFirst ? 'origin-left' : 'origin-right'}`}
      />
      <span
        className={`relative flex h-full items-center justify-between gap-2 px-1.5 ${priceFirst ? 'flex-row-reverse' : ''}`}
      >
        <span>{quantity ? quantityText(quantity, known) : '--'}</span>
        <span className={text}>{price ? formatPriceToStep(price, step) : '--'}</span>
      </span>
    </span>
  );
}

/** In coins; from a thousand on with two decimals and a unit. */
function quantityText(quantity: string, { multiplier, quantityPrecision }: MarketSymbol): string {
  const coins = multiplier === '1' ? quantity : toDecimalOrZero(quantity).times(multiplier);
  const [, unit] = splitCompactUnit(coins);
  return unit ? formatCompact(coins) : formatDecimal(coins, quantityPrecision);
}
