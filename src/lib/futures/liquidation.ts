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
      return linearLiquidationPrice(sign, quantity, quantity.times(entryPrice), margin, rate);
    if (entryPrice.isZero()) return null;
    const denominator = margin.plus(sign.times(quantity).div(entryPrice));
    return positivePriceOrNever(quantity.times(sign.plus(rate)), denominator);
  });
}

/**
 * Returns the liquidation price for the cross positions of a contract, which is the same for long
 * and short. `balance` comes from `balanceForContract`.
 */
export function crossLiquidationPrice(
  balance: OptionalDecimal,
  holdings: readonly Holding[],
): LiquidationPrice {
  const quantity = sumOf(holdings, (holding) => holding.quantity ?? null);
  const net = sumOf(holdings, (holding) =>
    whenKnown({ quantity: holding.quantity }, ({ quantity }) =>
      signOf(holding.side).times(quantity),
    ),
  );
  const entryValue = sumOf(holdings, ({ side, quantity, entryPrice }) =>
    whenKnown({ quantity, entryPrice }, (known) =>
      signOf(side).times(known.quantity).times(known.entryPrice),
    ),
  );
  const [contractTerms = {}] = holdings;
  return whenKnown({ balance, quantity, net, entryValue }, (known) =>
    positivePriceOrNever(
      known.entryValue.minus(known.balance),
      known.net
        .minus(maxFeeRateOf(contractTerms).times(known.net.abs()))
        .minus(keepRateOf(contractTerms).times(known.quantity)),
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
    linearLiquidationPrice(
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
      linearLiquidationPrice(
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

const linearLiquidationPrice = (
  sign: Decimal,
  quantity: Decimal,
  entryValue: Decimal,
  margin: Decimal,
  rate: Decimal,
): LiquidationPrice =>
  positivePriceOrNever(
    entryValue.minus(sign.times(margin)),
    quantity.times(ONE.minus(sign.times(rate))),
  );

function positivePriceOrNever(dividend: Decimal, divisor: Decimal): LiquidationPrice {
  if (divisor.isZero()) return null;
  const price = divideDecimals(dividend, divisor);
  return price.gt(ZERO) ? price : 'never';
}
