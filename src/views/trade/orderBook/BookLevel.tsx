import { formatPriceToStep, type MarketSymbol, type OrderBookLevel } from '@/data/markets';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCompact, formatDecimal, splitCompactUnit } from '@/lib/numbers';
import { useText } from '@/texts';
import type { OwnPrices } from './ownPrices';
import { useAnimatedTransform } from './useAnimatedTransform';

const SIDE_COLOURS = {
  bid: { price: 'text-rise', bar: 'bg-rise/15', mark: 'bg-rise' },
  ask: { price: 'text-fall', bar: 'bg-fall/15', mark: 'bg-fall' },
};

export type BookSideName = keyof typeof SIDE_COLOURS;

const EDGE_MARK = 'inset-y-1 w-0.75';

/**
 * Positions of a level's price, its bar and the mark for own orders. `reservedWidth` is the width
 * in pixels that the text can't use.
 */
const LAYOUTS = {
  priceLast: {
    level: '',
    row: 'px-1.5',
    bar: 'origin-right',
    mark: `${EDGE_MARK} right-0`,
    reservedWidth: 20,
  },
  priceFirst: {
    level: '',
    row: 'flex-row-reverse px-1.5',
    bar: 'origin-left',
    mark: `${EDGE_MARK} left-0`,
    reservedWidth: 20,
  },
  /**
   * Next to an order form: figures aligned with the column titles, bar on the side of the quantity,
   * mark outside.
   */
  column: {
    level: '-ml-1.75 pl-1.75',
    row: 'flex-row-reverse',
    bar: 'left-1.75 origin-right',
    mark: 'top-1/2 left-0 size-1 -translate-y-1/2',
    reservedWidth: 8,
  },
};

/** Properties that all levels of an order book have in common. */
export interface BookLevelOptions {
  /** Price step to which the levels are merged. */
  readonly step: string;
  readonly marketSymbol: Pick<MarketSymbol, 'multiplier' | 'quantityPrecision'> | undefined;
  /** Prices of the user's own orders, whose levels are marked. */
  readonly ownPrices?: OwnPrices | undefined;
  /**
   * Whether the data is stale. The levels stay visible but can't be tapped, so that nobody orders
   * at an outdated price.
   */
  readonly isStale?: boolean | undefined;
  /** Called with the exact price when the user taps a level. */
  readonly onPick?: ((price: string, side: BookSideName) => void) | undefined;
}

interface BookLevelProps extends BookLevelOptions {
  readonly side: BookSideName;
  /** Undefined for an empty row. */
  readonly level: OrderBookLevel | undefined;
  /** Quantity for which the bar has its full width. */
  readonly maxQuantity: number;
  readonly layout?: keyof typeof LAYOUTS;
}

export const largestQuantityOf = (levels: readonly OrderBookLevel[]) =>
  Math.max(...levels.map(([, quantity]) => Number(quantity)));

/** Width of a digit and of the longest quantity, in em. */
const DIGIT_WIDTH = 0.6;
const QUANTITY_WIDTH = 4.2;

/**
 * Returns a font size at which price and quantity fit. Next to an order form, the long prices of
 * the cheapest coins need a smaller one.
 */
const fittingFontSize = (price: string, reservedWidth: number) =>
  `min(1em, calc((100cqw - ${reservedWidth}px) / ${price.replace(/\D/g, '').length * DIGIT_WIDTH + QUANTITY_WIDTH}))`;

/**
 * Price and quantity of one level. The bar behind them compares the quantity with `maxQuantity`.
 */
export function BookLevel({
  side,
  level: [price, quantity] = ['', ''],
  maxQuantity,
  step,
  marketSymbol,
  layout = 'priceLast',
  ownPrices,
  isStale,
  onPick,
}: BookLevelProps) {
  const t = useText();
  const share = quantity && maxQuantity > 0 ? Number(quantity) / maxQuantity : 0;
  const transform = `scaleX(${share})`;
  const displayedPrice = price ? formatPriceToStep(price, step) : '--';
  const displayedQuantity = quantity && marketSymbol ? quantityText(quantity, marketSymbol) : '--';
  const isOwn = ownPrices?.[side].has(displayedPrice);
  const colours = SIDE_COLOURS[side];
  const styles = LAYOUTS[layout];
  const name = [
    `${t(side === 'bid' ? 'trade_bidSide' : 'trade_askSide')} ${displayedPrice}`,
    `${t('trade_quantity')} ${displayedQuantity}`,
    isOwn && t('trade_ownOrder'),
  ];
  const button = price &&
    onPick && {
      type: 'button' as const,
      disabled: isStale,
      'aria-label': name.filter(Boolean).join(', '),
      onClick: () => onPick(price, side),
    };
  const Content = button ? 'button' : 'span';
  return (
    <span className={`@container relative min-w-0 flex-1 overflow-clip ${styles.level}`}>
      <span
        ref={useAnimatedTransform(transform)}
        style={{ transform }}
        className={`absolute inset-0 will-change-transform ${colours.bar} ${styles.bar}`}
      />
      {isOwn && (
        <span
          data-own-order=""
          className={`absolute rounded-full ${colours.mark} ${styles.mark}`}
        />
      )}
      <Content
        {...button}
        style={{ fontSize: fittingFontSize(displayedPrice, styles.reservedWidth) }}
        className={`-outline-offset-2 relative flex size-full items-center justify-between gap-2 ${styles.row}`}
      >
        <span>{displayedQuantity}</span>
        <span className={colours.price}>{displayedPrice}</span>
      </Content>
    </span>
  );
}

/** Formats the quantity in coins. From a thousand on, it has a unit and two decimals. */
function quantityText(
  quantity: string,
  { multiplier, quantityPrecision }: NonNullable<BookLevelOptions['marketSymbol']>,
): string {
  const coins = multiplier === '1' ? quantity : toDecimalOrZero(quantity).times(multiplier);
  const [, unit] = splitCompactUnit(coins);
  return unit ? formatCompact(coins) : formatDecimal(coins, quantityPrecision);
}
