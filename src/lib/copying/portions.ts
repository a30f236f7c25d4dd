import { Decimal } from '../decimal';

const ZERO = new Decimal(0);

/** Quotients that don't end still add up to whole contracts. */
const PLACES = 40;

/** Whole contracts to trade now, and the part of one that waits for the next fill. */
export interface Portion {
  readonly contracts: Decimal;
  readonly rest: Decimal;
}

function portionOf(exact: Decimal): Portion {
  const contracts = exact
    .toDecimalPlaces(PLACES, Decimal.ROUND_HALF_UP)
    .toDecimalPlaces(0, Decimal.ROUND_DOWN);
  return { contracts, rest: exact.minus(contracts) };
}

/** What the lead trader's account and the copy are worth right before his order's first fill. */
export interface Equities {
  readonly leader: Decimal;
  readonly copy: Decimal;
}

/** What a copy opens when the lead trader opens `opened` contracts. */
export function portionToOpen(opened: Decimal, { leader, copy }: Equities, rest = ZERO): Portion {
  if (!leader.gt(0) || !copy.gt(0)) return { contracts: ZERO, rest };
  return portionOf(opened.times(copy).div(leader).plus(rest));
}

/** What a copy closes of the contracts that it holds when he closes `closed` of his `before`. */
export function portionToClose(
  held: Decimal,
  { closed, before }: { readonly closed: Decimal; readonly before: Decimal },
  rest = ZERO,
): Portion {
  if (closed.gte(before)) return { contracts: held, rest: ZERO };
  // What waits from earlier fills has been closed already, as far as its part is concerned.
  return portionOf(held.minus(rest).times(closed).div(before).plus(rest));
}
