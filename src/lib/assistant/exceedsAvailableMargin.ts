import { Decimal, maxDecimal } from '../decimal';
import {
  type Holding,
  marginOf,
  type NullableDecimal,
  type OptionalDecimal,
  positionValue,
  sumOf,
  whenKnown,
} from '../futures';

const ZERO = new Decimal(0);

/**
 * Returns how much margin a position needs at a lower leverage, in addition to its current margin.
 * Margin that the user has added to the position is part of the current margin.
 */
const additionalMargin = (holding: Holding, leverage: Decimal): NullableDecimal =>
  whenKnown(
    {
      needed: marginOf(positionValue(holding, holding.entryPrice), leverage),
      margin: holding.margin,
    },
    ({ needed, margin }) => maxDecimal(needed.minus(margin), ZERO),
  );

interface LeverageChange {
  /** Value of the order that will be placed with the new leverage. */
  readonly value: OptionalDecimal;
  readonly leverage: number;
  /** Positions whose leverage changes as well. */
  readonly positions: readonly Holding[];
  readonly available: OptionalDecimal;
}

/**
 * Returns whether the available margin is too small for an order that lowers the leverage. Open
 * positions get the lower leverage as well, and their additional margin is deducted first. Null if
 * a value is unknown.
 */
export function exceedsAvailableMargin({ value, leverage, positions, available }: LeverageChange) {
  const leverageDecimal = new Decimal(leverage);
  const additional = sumOf(positions, (position) => additionalMargin(position, leverageDecimal));
  return whenKnown({ order: marginOf(value, leverageDecimal), additional, available }, (known) =>
    known.order.plus(known.additional).gt(known.available),
  );
}
