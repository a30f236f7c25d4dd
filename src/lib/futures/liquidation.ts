import { type Decimal, divideDecimals } from '../decimal';
import { type Holding, keepRateOf, maxFeeRateOf, ONE, type Side, signOf, ZERO } from './Holding';
import { type NullableDecimal, type OptionalDecimal, sumOf, whenKnown } from './nullableDecimals';

/** "never" if the position isn't liquidated at any price above 0. Null if unknown. */
export type LiquidationPrice = Decimal | 'never' | null;

/** Returns the price at which the margin ratio of an isolated position reaches 100 %. */
export function isolatedLiquidationPrice(holding: Holding): LiquidationPrice {
  const { quantity, entryPrice, margin } = holding;
  const sign = signOf(holding.side);
  const rate = keepRateOf(holding).plus(maxFeeRateOf(holding));
  return whenKnown({ quantity, entryPrice, margin }, ({ quantity, entryPrice, margin }) => {
    if (!holding.inverse)
      return linearPrice(sign, quantity, quantity.times(entryPrice), margin, rate);
    if (entryPrice.isZero()) return null;
    const denominator = margin.plus(sign.times(quantity).div(entryPrice));
    return priceAt(quantity.times(sign.plus(rate)), denominator);
  });
}

/**
 * Returns the liquidation price for the cross positions of a contract, which is the same for long
 * and short. `balance` comes from `balanceForContract`.
 */
export function crossLiquidationPrice(
  balance: OptionalDecimal,
  sides: readonly Holding[],
): LiquidationPrice {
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
  quantity: OptionalDecimal;
  price: OptionalDecimal;
  /** Maintenance margin rate for the value of the position, from `keepRateOfTier`. */
  keepRate: OptionalDecimal;
  /** Fee rate for opening the position: taker for market orders, maker for all others. */
  feeRate: OptionalDecimal;
}

export const forecastIsolatedLiquidation = (
  planned: PlannedPosition,
  margin: OptionalDecimal,
): LiquidationPrice =>
  whenKnown({ ...numbersOf(planned), margin }, ({ quantity, price, keepRate, feeRate, margin }) =>
    linearPrice(
      signOf(planned.side),
      quantity,
      quantity.times(price),
      margin,
      keepRate.plus(feeRate.times(2)),
    ),
  );

/** `reserved` is the margin that the other positions in this coin need, from `reservedMargin`. */
export const forecastCrossLiquidation = (
  planned: PlannedPosition,
  balance: OptionalDecimal,
  reserved: OptionalDecimal,
): LiquidationPrice =>
  whenKnown(
    { ...numbersOf(planned), balance, reserved },
    ({ quantity, price, keepRate, feeRate, balance, reserved }) =>
      linearPrice(
        signOf(planned.side),
        quantity,
        quantity.times(price),
        balance.minus(reserved),
        keepRate.plus(feeRate),
      ),
  );

/**
 * Returns the margin that positions need: the sum of their values, each times `keepRate` +
 * `maxFeeRate`.
 */
export const reservedMargin = (
  holdings: readonly (Holding & { value: OptionalDecimal })[],
): NullableDecimal =>
  sumOf(holdings, (holding) =>
    whenKnown({ value: holding.value }, ({ value }) =>
      keepRateOf(holding).plus(maxFeeRateOf(holding)).times(value),
    ),
  );

/**
 * Hides unrealistic liquidation prices in the order form: those on the wrong side of the mark
 * price, and those less than 1 % or more than 50 % away. The calculator shows all of them.
 */
export function hideUnrealisticForecast(
  price: LiquidationPrice,
  markPrice: OptionalDecimal,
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
