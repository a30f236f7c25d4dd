import type { Decimal } from '../decimal';
import { type Figure, type Given, quotient, whenKnown } from './figure';
import { type Holding, ONE, signOf } from './Holding';

/** Unrealised profit at the last or the mark price, as the user chose, in the settlement coin. */
export const unrealisedProfit = (holding: Holding, price: Given): Figure =>
  whenKnown(
    { quantity: holding.quantity, entry: holding.entryPrice, price },
    ({ quantity, entry, price }) => {
      const perUnit = holding.inverse ? inverseDifference(entry, price) : price.minus(entry);
      return (
        perUnit && signOf(holding.side).times(quantity).times(perUnit).times(marginRateOf(holding))
      );
    },
  );

/** A share, not a percentage, like every return and ratio here. */
export const returnOnMargin = (profit: Given, margin: Given): Figure =>
  whenKnown({ profit, margin }, ({ profit, margin }) => quotient(profit, margin));

export interface ClosedPosition {
  /** The exchange's own figure comes first. */
  roi?: Given;
  realisedProfit: Given;
  quantity: Given;
  entryPrice: Given;
  leverage: Given;
  tradeFee: Given;
}

export function closedReturn(closed: ClosedPosition): Figure {
  if (closed.roi) return closed.roi;
  const { realisedProfit, quantity, entryPrice, leverage, tradeFee } = closed;
  return whenKnown({ realisedProfit, quantity, entryPrice, leverage, tradeFee }, (known) => {
    const margin = quotient(known.quantity.times(known.entryPrice), known.leverage);
    return margin && quotient(known.realisedProfit, margin.plus(known.tradeFee));
  });
}

const marginRateOf = (holding: Holding) => holding.marginRate ?? ONE;

function inverseDifference(entry: Decimal, price: Decimal): Figure {
  return entry.isZero() || price.isZero() ? null : ONE.div(entry).minus(ONE.div(price));
}
