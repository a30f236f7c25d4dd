import { type Decimal, minDecimal } from '../decimal';
import { clampAtZero, ONE } from './Holding';
import {
  divideOrNull,
  type NullableDecimal,
  type OptionalDecimal,
  whenKnown,
} from './nullableDecimals';

export const marginOf = (value: OptionalDecimal, leverage: OptionalDecimal): NullableDecimal =>
  whenKnown({ value, leverage }, (known) => divideOrNull(known.value, known.leverage));

export const feeOf = (value: OptionalDecimal, feeRate: OptionalDecimal): NullableDecimal =>
  whenKnown({ value, feeRate }, (known) => known.value.times(known.feeRate));

/** Returns by how many coins a position can still grow. */
export const roomToOpen = ({
  maxPosition,
  sameSide,
  oppositeSide,
  restingOrders,
}: {
  /** Maximum position at this leverage, from `maxPositionAt`. */
  maxPosition: OptionalDecimal;
  /** Size of the open position in the direction of the order, in coins. */
  sameSide: OptionalDecimal;
  oppositeSide: OptionalDecimal;
  restingOrders: OptionalDecimal;
}): NullableDecimal =>
  whenKnown({ maxPosition, sameSide, oppositeSide, restingOrders }, (known) =>
    clampAtZero(
      known.maxPosition.minus(known.sameSide.minus(known.oppositeSide)).minus(known.restingOrders),
    ),
  );

/**
 * Returns the maximum position for a leverage. If this leverage isn't listed, the entry of the next
 * higher one applies.
 */
export function maxPositionAt(
  maxPositions: ReadonlyMap<number, Decimal>,
  leverage: number,
): NullableDecimal {
  const levels = [...maxPositions.keys()].filter((level) => level >= leverage);
  return maxPositions.get(Math.min(...levels)) ?? null;
}

export interface MaxOpenableInput {
  available: OptionalDecimal;
  leverage: OptionalDecimal;
  price: OptionalDecimal;
  /** Maximum in coins. Null if the exchange sets none. */
  room?: OptionalDecimal;
  /**
   * Only set if the available balance must also cover the fee, which is the case for bonuses that
   * pay fees.
   */
  feeRate?: OptionalDecimal;
}

/** Returns the maximum position that the user can open, in coins. */
export const maxOpenableCoins = ({
  available,
  leverage,
  price,
  room,
  feeRate,
}: MaxOpenableInput): NullableDecimal =>
  whenKnown({ available, leverage, price }, (known) => {
    const costPerCoin = feeRate
      ? known.price.times(ONE.plus(known.leverage.times(feeRate)))
      : known.price;
    const affordableCoins = divideOrNull(known.available.times(known.leverage), costPerCoin);
    return affordableCoins && room ? minDecimal(affordableCoins, room) : affordableCoins;
  });

/**
 * Splits an order against the existing position in one-way mode. The order first closes the
 * position, and opens a new one with the rest.
 */
export const splitOneWayOrder = (quantity: Decimal, opposite: Decimal) => {
  const closes = minDecimal(quantity, opposite);
  return { closes, opens: quantity.minus(closes) };
};
