import { formatPriceToStep, type MarketSymbol, type OrderBookLevel } from '@/data/markets';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCompact, formatDecimal, splitCompactUnit } from '@/lib/numbers';

const LOOKS = {
  rise: { text: 'text-rise', bar: 'bg-rise/15' },
  fall: { text: 'text-fall', bar: 'bg-fall/15' },
};

export interface BookLook {
  /** The price step that the book is merged to. */
  readonly step: string;
  readonly known: MarketSymbol;
  /** Prices of the user's open orders, as the book writes them: these rows bear a mark. */
  readonly ownPrices?: ReadonlySet<string> | undefined;
}

interface BookSideProps extends BookLook {
  readonly levels: readonly OrderBookLevel[];
  /** Those without a level are blank. */
  readonly rows: number;
  readonly colour: keyof typeof LOOKS;
  /** Otherwise the quantity comes first. */
  readonly priceFirst?: boolean;
  /** The best price stands at the bottom, next to the other side. */
  readonly upwards?: boolean;
  /** Is given a level's price in full. */
  readonly onPick?: ((price: string) => void) | undefined;
}

/** One side of an order book. Behind each level stands a bar: its quantity against the largest. */
export function BookSide({ levels, rows, upwards = false, ...look }: BookSideProps) {
  const shown = levels.slice(0, rows);
  const largest = Math.max(...shown.map(([, quantity]) => Number(quantity)));
  return (
    <ol
      dir="ltr"
      className={`flex min-w-0 flex-1 ${upwards ? 'flex-col-reverse' : 'flex-col'} tabular-nums`}
    >
      {Array.from({ length: rows }, (_, place) => (
        <BookRow
          // A level has no other identity than its place: the best, the second best …
          // biome-ignore lint/suspicious/noArrayIndexKey: see above
          key={place}
          {...look}
          level={shown[place]}
          largest={largest}
        />
      ))}
    </ol>
  );
}

interface BookRowProps extends Omit<BookSideProps, 'levels' | 'rows' | 'upwards'> {
  readonly level: OrderBookLevel | undefined;
  readonly largest: number;
}

function BookRow({ level, largest, colour, priceFirst = false, onPick, ...look }: BookRowProps) {
  const { step, known, ownPrices } = look;
  const { bar, text } = LOOKS[colour];
  const [price, quantity] = level ?? [];
  const shownPrice = price ? formatPriceToStep(price, step) : '--';
  const share = quantity && largest > 0 ? Number(quantity) / largest : 0;
  const pick = price && onPick ? () => onPick(price) : undefined;
  const Content = pick ? 'button' : 'span';
  return (
    <li className="relative h-7 min-h-0 overflow-clip">
      <span
        style={{ transform: `scaleX(${share})` }}
        className={`absolute inset-0 transition-transform duration-500 ease-in-out ${bar} ${priceFirst ? 'origin-left' : 'origin-right'}`}
      />
      {ownPrices?.has(shownPrice) && (
        <span
          data-own-order=""
          className={`absolute inset-y-1 w-0.75 rounded-full ${text} bg-current ${priceFirst ? 'left-0' : 'right-0'}`}
        />
      )}
      <Content
        {...(pick && { type: 'button', onClick: pick })}
        className={`relative flex size-full items-center justify-between gap-2 px-1.5 ${priceFirst ? 'flex-row-reverse' : ''}`}
      >
        <span>{quantity ? quantityText(quantity, known) : '--'}</span>
        <span className={text}>{shownPrice}</span>
      </Content>
    </li>
  );
}

/** In coins; from a thousand on with two decimals and a unit. */
function quantityText(quantity: string, { multiplier, quantityPrecision }: MarketSymbol): string {
  const coins = multiplier === '1' ? quantity : toDecimalOrZero(quantity).times(multiplier);
  const [, unit] = splitCompactUnit(coins);
  return unit ? formatCompact(coins) : formatDecimal(coins, quantityPrecision);
}
