import { Decimal } from '../decimal';

const ZERO = new Decimal(0);

/** A figure that can't be told, because something it needs is missing, is null: shown as "--". */
export type Figure = Decimal | null;
export type Given = Decimal | null | undefined;

/** Works out a figure once everything it needs is there. */
export function whenKnown<Key extends string, Result>(
  needed: Record<Key, Given>,
  work: (known: Record<Key, Decimal>) => Result,
): Result | null {
  const complete = Object.values<Given>(needed).every((value) => value != null);
  return complete ? work(needed as Record<Key, Decimal>) : null;
}

export const quotient = (dividend: Decimal, divisor: Decimal): Figure =>
  divisor.isZero() ? null : dividend.div(divisor);

/** Adds up what `figureOf` tells of each item; one unknown part makes the sum unknown. */
export function sumOf<Item>(items: readonly Item[], figureOf: (item: Item) => Figure): Figure {
  let sum: Figure = ZERO;
  for (const item of items) sum = whenKnown({ sum, part: figureOf(item) }, addUp);
  return sum;
}

const addUp = ({ sum, part }: Record<'sum' | 'part', Decimal>) => sum.plus(part);
