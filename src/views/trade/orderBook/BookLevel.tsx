import { formatPriceToStep, type MarketSymbol, type OrderBookLevel } from '@/data/markets';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCompact, formatDecimal, splitCompactUnit } from '@/lib/numbers';
import { useText } from '@/texts';
import type { OwnPrices } from './ownPrices';
import { useGlide } from './useGlide';

const LOOKS = {
  bid: { text: 'text-rise', bar: 'bg-rise/15', mark: 'bg-rise' },
  ask: { text: 'text-fall', bar: 'bg-fall/15', mark: 'bg-fall' },
};

export type BookSideName = keyof typeof LOOKS;

const MARK = 'inset-y-1 w-0.75';

/** Where a level has its price, its bar and the mark of an own order, and what is left free in its width. */
const LAYOUTS = {
  priceLast: { level: '', row: 'px-1.5', bar: 'origin-right', mark: `${MARK} right-0`, free: 20 },
  priceFirst: {
    level: '',
    row: 'flex-row-reverse px-1.5',
    bar: 'origin-left',
    mark: `${MARK} left-0`,
    free: 20,
  },
  /** Beside a form: the figures stand under their titles, the bar under the quantity, the mark outside. */
  column: {
    level: '-ml-1.75 pl-1.75',
    row: 'flex-row-reverse',
    bar: 'left-1.75 origin-right',
    mark: 'top-1/2 left-0 size-1 -translate-y-1/2',
    free: 8,
  },
};

/** What all levels of an order book have in common. */
export interface BookLook {
  /** The price step that the book is merged to. */
  readonly step: string;
  readonly known: Pick<MarketSymbol, 'multiplier' | 'quantityPrecision'> | undefined;
  /** These levels bear a mark. */
  readonly ownPrices?: OwnPrices | undefined;
  /** Known from earlier: good to look at, but nobody should order by that. */
  readonly isOld?: boolean | undefined;
  /** What a tap on a level does. It is given the price in full. */
  readonly onPick?: ((price: string, side: BookSideName) => void) | undefined;
}

interface BookLevelProps extends BookLook {
  readonly side: BookSideName;
  /** Undefined where the book has no more levels. */
  readonly level: OrderBookLevel | undefined;
  /** The quantity whose bar is full. */
  readonly largest: number;
  readonly layout?: keyof typeof LAYOUTS;
}

export const largestOf = (levels: readonly OrderBookLevel[]) =>
  Math.max(...levels.map(([, quantity]) => Number(quantity)));

/** How wide a digit and the longest quantity are, in parts of the size of the text. */
const DIGIT = 0.6;
const QUANTITY = 4.2;

/** Beside a form the prices of the cheapest coins have no room at the usual size. */
const fittingSize = (price: string, free: number) =>
  `min(1em, calc((100cqw - ${free}px) / ${price.replace(/\D/g, '').length * DIGIT + QUANTITY}))`;

/** Price and quantity; the bar behind them compares the quantity with the largest one. */
export function BookLevel({
  side,
  level: [price, quantity] = ['', ''],
  largest,
  step,
  known,
  layout = 'priceLast',
  ownPrices,
  isOld,
  onPick,
}: BookLevelProps) {
  const t = useText();
  const share = quantity && largest > 0 ? Number(quantity) / largest : 0;
  const transform = `scaleX(${share})`;
  const shownPrice = price ? formatPriceToStep(price, step) : '--';
  const shownQuantity = quantity && known ? quantityText(quantity, known) : '--';
  const isOwn = ownPrices?.[side].has(shownPrice);
  const { bar, text, mark } = LOOKS[side];
  const place = LAYOUTS[layout];
  const name = [
    `${t(side === 'bid' ? 'trade_bidSide' : 'trade_askSide')} ${shownPrice}`,
    `${t('trade_quantity')} ${shownQuantity}`,
    isOwn && t('trade_ownOrder'),
  ];
  const button = price &&
    onPick && {
      type: 'button' as const,
      disabled: isOld,
      'aria-label': name.filter(Boolean).join(', '),
      onClick: () => onPick(price, side),
    };
  const Content = button ? 'button' : 'span';
  return (
    <span className={`@container relative min-w-0 flex-1 overflow-clip ${place.level}`}>
      <span
        ref={useGlide(transform)}
        style={{ transform }}
        className={`absolute inset-0 will-change-transform ${bar} ${place.bar}`}
      />
      {isOwn && (
        <span data-own-order="" className={`absolute rounded-full ${mark} ${place.mark}`} />
      )}
      <Content
        {...button}
        style={{ fontSize: fittingSize(shownPrice, place.free) }}
        className={`-outline-offset-2 relative flex size-full items-center justify-between gap-2 ${place.row}`}
      >
        <span>{shownQuantity}</span>
        <span className={text}>{shownPrice}</span>
      </Content>
    </span>
  );
}

/** In coins; from a thousand on with two decimals and a unit. */
function quantityText(
  quantity: string,
  { multiplier, quantityPrecision }: NonNullable<BookLook['known']>,
): string {
  const coins = multiplier === '1' ? quantity : toDecimalOrZero(quantity).times(multiplier);
  const [, unit] = splitCompactUnit(coins);
  return unit ? formatCompact(coins) : formatDecimal(coins, quantityPrecision);
}
