import { formatPriceToStep, type MarketSymbol, type OrderBookLevel } from '@/data/markets';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCompact, formatDecimal, splitCompactUnit } from '@/lib/numbers';

const LOOKS = {
  rise: { text: 'text-rise', bar: 'bg-rise/15' },
  fall: { text: 'text-fall', bar: 'bg-fall/15' },
};

interface BookSideProps {
  readonly levels: readonly OrderBookLevel[];
  /** The same on both sides; those without a level are blank. */
  readonly rows: number;
  readonly step: string;
  readonly known: MarketSymbol;
  readonly colour: keyof typeof LOOKS;
  /** On the right of a whole book, where the prices of both sides meet in the middle. */
  readonly priceFirst?: boolean;
}

/** Behind each level stands a bar: its quantity against the largest of the side. */
export function BookSide({ levels, rows, step, known, colour, priceFirst = false }: BookSideProps) {
  const shown = levels.slice(0, rows);
  const largest = Math.max(...shown.map(([, quantity]) => Number(quantity)));
  const { bar, text } = LOOKS[colour];
  return (
    <ol className="min-w-0 flex-1">
      {Array.from({ length: rows }, (_, place) => {
        const [price, quantity] = shown[place] ?? [];
        const share = quantity && largest > 0 ? Number(quantity) / largest : 0;
        return (
          // A level has no other identity than its place: the best, the second best …
          // biome-ignore lint/suspicious/noArrayIndexKey: see above
          <li key={place} className="relative h-7 overflow-clip">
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
          </li>
        );
      })}
    </ol>
  );
}

/** In coins; from a thousand on with two decimals and a unit. */
function quantityText(quantity: string, { multiplier, quantityPrecision }: MarketSymbol): string {
  const coins = multiplier === '1' ? quantity : toDecimalOrZero(quantity).times(multiplier);
  const [, unit] = splitCompactUnit(coins);
  return unit ? formatCompact(coins) : formatDecimal(coins, quantityPrecision);
}
