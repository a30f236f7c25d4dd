import { Decimal, maxDecimal } from '../decimal';
import {
  type Figure,
  type Given,
  type Holding,
  marginOf,
  positionValue,
  sumOf,
  whenKnown,
} from '../futures';

const NONE = new Decimal(0);

/** What a position needs more at a lower leverage. Margin that was added to it counts. */
const moreMargin = (holding: Holding, leverage: Decimal): Figure =>
  whenKnown(
    {
      needed: marginOf(positionValue(holding, holding.entryPrice), leverage),
      margin: holding.margin,
    },
    ({ needed, margin }) => maxDecimal(needed.minus(margin), NONE),
  );

interface Lowered {
  /** Of the order that is to leave with the new leverage. */
  readonly value: Given;
  readonly leverage: number;
  /** Those that follow to it. */
  readonly positions: readonly Holding[];
  readonly available: Given;
}

/**
 * Whether an order and the positions need more than there is once their leverage is lower: the positions take
 * theirs first. Null where that isn't known.
 */
export function exceedsAvailable({ value, leverage, positions, available }: Lowered) {
  const levels = new Decimal(leverage);
  const more = sumOf(positions, (one) => moreMargin(one, levels));
  return whenKnown({ order: marginOf(value, levels), more, available }, (known) =>
    known.order.plus(known.more).gt(known.available),
  );
}
