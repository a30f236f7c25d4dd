import { Decimal } from '../decimal';

const ZERO = new Decimal(0);

/**
 * Rounding precision. Without rounding, three times a third of a contract wouldn't add up to a
 * whole one.
 */
const ROUNDING_DECIMALS = 40;

/** Whole contracts to trade now, and the remaining fraction, which is added to the next fill. */
export interface Portion {
  readonly contracts: Decimal;
  readonly rest: Decimal;
}

function portionOf(exact: Decimal): Portion {
  const contracts = exact
    .toDecimalPlaces(ROUNDING_DECIMALS, Decimal.ROUND_HALF_UP)
    .toDecimalPlaces(0, Decimal.ROUND_DOWN);
  return { contracts, rest: exact.minus(contracts) };
}

/**
 * Equity of the lead trader's account and of the copy, right before the first fill of the lead
 * trader's order.
 */
export interface Equities {
  readonly leader: Decimal;
  readonly copy: Decimal;
}

/** Returns what a copy opens when the lead trader opens `opened` contracts. */
export function portionToOpen(opened: Decimal, { leader, copy }: Equities, rest = ZERO): Portion {
  if (!leader.gt(0) || !copy.gt(0)) return { contracts: ZERO, rest };
  return portionOf(opened.times(copy).div(leader).plus(rest));
}

/**
 * Returns how many of its `copyContracts` a copy closes when the lead trader closes `closed` of
 * `before` contracts.
 */
export function portionToClose(
  copyContracts: Decimal,
  { closed, before }: { readonly closed: Decimal; readonly before: Decimal },
  rest = ZERO,
): Portion {
  if (closed.gte(before)) return { contracts: copyContracts, rest: ZERO };
  // `rest` was already due to be closed with earlier fills, so this fill's fraction doesn't apply
  // to it.
  return portionOf(copyContracts.minus(rest).times(closed).div(before).plus(rest));
}
