import type { Decimal } from '../decimal';
import { type Holding, ONE, signOf } from './Holding';
import {
  divideOrNull,
  type NullableDecimal,
  type OptionalDecimal,
  whenKnown,
} from './nullableDecimals';

/**
 * Returns the unrealised profit in the settlement coin. For open positions, `price` is the last or
 * the mark price, depending on the user's setting.
 */
export const unrealisedProfit = (holding: Holding, price: OptionalDecimal): NullableDecimal =>
  whenKnown(
    { quantity: holding.quantity, entry: holding.entryPrice, price },
    ({ quantity, entry, price }) => {
      const perUnit = holding.inverse ? inverseDifference(entry, price) : price.minus(entry);
      return (
        perUnit && signOf(holding.side).times(quantity).times(perUnit).times(marginRateOf(holding))
      );
    },
  );

/** Returns a fraction, not a percentage, like all returns and ratios in this folder. */
export const returnOnMargin = (profit: OptionalDecimal, margin: OptionalDecimal): NullableDecimal =>
  whenKnown({ profit, margin }, ({ profit, margin }) => divideOrNull(profit, margin));

export interface ClosedPosition {
  /**
   * Return as calculated by the exchange. If available, it is used instead of our own calculation.
   */
  roi?: OptionalDecimal;
  realisedProfit: OptionalDecimal;
  quantity: OptionalDecimal;
  entryPrice: OptionalDecimal;
  leverage: OptionalDecimal;
  tradeFee: OptionalDecimal;
}

export function closedReturn(closed: ClosedPosition): NullableDecimal {
  if (closed.roi) return closed.roi;
  const { realisedProfit, quantity, entryPrice, leverage, tradeFee } = closed;
  return whenKnown({ realisedProfit, quantity, entryPrice, leverage, tradeFee }, (known) => {
    const margin = divideOrNull(known.quantity.times(known.entryPrice), known.leverage);
    return margin && divideOrNull(known.realisedProfit, margin.plus(known.tradeFee));
  });
}

const marginRateOf = (holding: Holding) => holding.marginRate ?? ONE;

function inverseDifference(entry: Decimal, price: Decimal): NullableDecimal {
  return entry.isZero() || price.isZero() ? null : ONE.div(entry).minus(ONE.div(price));
}
