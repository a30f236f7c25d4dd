import { type Decimal, minDecimal } from '../decimal';
import { type Figure, type Given, quotient, whenKnown } from './figure';
import { notBelowZero, ONE } from './Holding';

export const marginOf = (value: Given, leverage: Given): Figure =>
  whenKnown({ value, leverage }, (known) => quotient(known.value, known.leverage));

export const feeOf = (value: Given, feeRate: Given): Figure =>
  whenKnown({ value, feeRate }, (known) => known.value.times(known.feeRate));

/** Coins that a side may still grow by. */
export const roomToOpen = ({
  ceiling,
  thisSide,
  otherSide,
  restingOrders,
}: {
  /** The most at this leverage: `ceilingAt`. */
  ceiling: Given;
  thisSide: Given;
  otherSide: Given;
  restingOrders: Given;
}): Figure =>
  whenKnown({ ceiling, thisSide, otherSide, restingOrders }, (known) =>
    notBelowZero(
      known.ceiling.minus(known.thisSide.minus(known.otherSide)).minus(known.restingOrders),
    ),
  );

/** The entry of the lowest leverage that is not below the one asked for. */
export function ceilingAt(ceilings: ReadonlyMap<number, Decimal>, leverage: number): Figure {
  const levels = [...ceilings.keys()].filter((level) => level >= leverage);
  return ceilings.get(Math.min(...levels)) ?? null;
}

export interface MostToOpen {
  available: Given;
  leverage: Given;
  price: Given;
  /** Null where the exchange sets no bound. */
  room?: Given;
  /** Given where the fee must be there too: orders that a bonus pays. */
  feeRate?: Given;
}

/** In coins. */
export const mostToOpen = ({ available, leverage, price, room, feeRate }: MostToOpen): Figure =>
  whenKnown({ available, leverage, price }, (known) => {
    const perCoin = feeRate
      ? known.price.times(ONE.plus(known.leverage.times(feeRate)))
      : known.price;
    const affordable = quotient(known.available.times(known.leverage), perCoin);
    return affordable && room ? minDecimal(affordable, room) : affordable;
  });

/** One-way mode: an order against the position closes it first and opens with the rest. */
export const splitAgainst = (quantity: Decimal, opposite: Decimal) => {
  const closes = minDecimal(quantity, opposite);
  return { closes, opens: quantity.minus(closes) };
};
