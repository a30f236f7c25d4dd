import { type Decimal, divideDecimals } from '../decimal';
import { type Figure, type Given, sumOf, whenKnown } from './figure';
import { type Holding, keepRateOf, maxFeeRateOf, ONE, type Side, signOf, ZERO } from './Holding';

/** "never": no price above 0 would end the position. */
export type LiquidationPrice = Decimal | 'never' | null;

/** Where the margin ratio of an isolated position is 100 %. */
export function isolatedLiquidationPrice(holding: Holding): LiquidationPrice {
  const { quantity, entryPrice, margin } = holding;
  const sign = signOf(holding.side);
  const rate = keepRateOf(holding).plus(maxFeeRateOf(holding));
  return whenKnown({ quantity, entryPrice, margin }, ({ quantity, entryPrice, margin }) => {
    if (!holding.inverse)
      return linearPrice(sign, quantity, quantity.times(entryPrice), margin, rate);
    if (entryPrice.isZero()) return null;
    const left = margin.plus(sign.times(quantity).div(entryPrice));
    return priceAt(quantity.times(sign.plus(rate)), left);
  });
}

/**
 * One price for both sides of a contract. `balance` is what `crossBalanceBeside` tells of the
 * other contracts.
 */
export function crossLiquidationPrice(balance: Given, sides: readonly Holding[]): LiquidationPrice {
  const quantity = sumOf(sides, (side) => side.quantity ?? null);
  const net = sumOf(sides, (side) =>
    whenKnown({ quantity: side.quantity }, ({ quantity }) => signOf(side.side).times(quantity)),
  );
  const entryValue = sumOf(sides, ({ side, quantity, entryPrice }) =>
    whenKnown({ quantity, entryPrice }, (known) =>
      signOf(side).times(known.quantity).times(known.entryPrice),
    ),
  );
  const [terms = {}] = sides;
  return whenKnown({ balance, quantity, net, entryValue }, (known) =>
    priceAt(
      known.entryValue.minus(known.balance),
      known.net
        .minus(maxFeeRateOf(terms).times(known.net.abs()))
        .minus(keepRateOf(terms).times(known.quantity)),
    ),
  );
}

export interface PlannedPosition {
  side: Side;
  quantity: Given;
  price: Given;
  /** The rate of the tier that holds the value: `keepRateOfTier`. */
  keepRate: Given;
  /** The opening rate: taker at market, else maker. */
  feeRate: Given;
}

export const forecastIsolated = (planned: PlannedPosition, margin: Given): LiquidationPrice =>
  whenKnown({ ...numbersOf(planned), margin }, ({ quantity, price, keepRate, feeRate, margin }) =>
    linearPrice(
      signOf(planned.side),
      quantity,
      quantity.times(price),
      margin,
      keepRate.plus(feeRate.times(2)),
    ),
  );

/** `taken` is what the other positions in the coin need: `marginKept`. */
export const forecastCross = (
  planned: PlannedPosition,
  balance: Given,
  taken: Given,
): LiquidationPrice =>
  whenKnown(
    { ...numbersOf(planned), balance, taken },
    ({ quantity, price, keepRate, feeRate, balance, taken }) =>
      linearPrice(
        signOf(planned.side),
        quantity,
        quantity.times(price),
        balance.minus(taken),
        keepRate.plus(feeRate),
      ),
  );

/** (k + f)·V of all positions in a coin. */
export const marginKept = (holdings: readonly (Holding & { value: Given })[]): Figure =>
  sumOf(holdings, (holding) =>
    whenKnown({ value: holding.value }, ({ value }) =>
      keepRateOf(holding).plus(maxFeeRateOf(holding)).times(value),
    ),
  );

/** The forecast beside an order is told only where the price could go: the calculator tells all. */
export function believableForecast(
  price: LiquidationPrice,
  markPrice: Given,
  side: Side,
): LiquidationPrice {
  if (price === 'never') return price;
  if (!price || !markPrice || markPrice.isZero()) return null;
  const distance = markPrice.minus(price).times(signOf(side)).div(markPrice);
  return distance.lt('0.01') || distance.gt('0.5') ? null : price;
}

const numbersOf = ({ quantity, price, keepRate, feeRate }: PlannedPosition) => ({
  quantity,
  price,
  keepRate,
  feeRate,
});

const linearPrice = (
  sign: Decimal,
  quantity: Decimal,
  entryValue: Decimal,
  margin: Decimal,
  rate: Decimal,
): LiquidationPrice =>
  priceAt(entryValue.minus(sign.times(margin)), quantity.times(ONE.minus(sign.times(rate))));

function priceAt(dividend: Decimal, divisor: Decimal): LiquidationPrice {
  if (divisor.isZero()) return null;
  const price = divideDecimals(dividend, divisor);
  return price.gt(ZERO) ? price : 'never';
}
