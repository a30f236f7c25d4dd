import { Decimal } from '../decimal';

const ZERO = new Decimal(0);

/** Calculated value. Null if a value that it depends on is missing. Null is displayed as "--". */
export type NullableDecimal = Decimal | null;
export type OptionalDecimal = Decimal | null | undefined;

/** Returns the result of `calculate`, or null if a value is unknown. */
export function whenKnown<Key extends string, Result>(
  values: Record<Key, OptionalDecimal>,
  calculate: (known: Record<Key, Decimal>) => Result,
): Result | null {
  const complete = Object.values<OptionalDecimal>(values).every((value) => value != null);
  return complete ? calculate(values as Record<Key, Decimal>) : null;
}

export const divideOrNull = (dividend: Decimal, divisor: Decimal): NullableDecimal =>
  divisor.isZero() ? null : dividend.div(divisor);

/** Adds up `amountOf(item)` for all items. Returns null if one of them is unknown. */
export function sumOf<Item>(
  items: readonly Item[],
  amountOf: (item: Item) => NullableDecimal,
): NullableDecimal {
  let sum: NullableDecimal = ZERO;
  for (const item of items) sum = whenKnown({ sum, part: amountOf(item) }, addUp);
  return sum;
}

const addUp = ({ sum, part }: Record<'sum' | 'part', Decimal>) => sum.plus(part);
