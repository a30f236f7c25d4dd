import { type Decimal, maxDecimal } from '../decimal';
import { type Holding, ONE, positionValue, signOf } from './Holding';
import {
  divideOrNull,
  type NullableDecimal,
  type OptionalDecimal,
  sumOf,
  whenKnown,
} from './nullableDecimals';
import { feeOf } from './orderMargin';
import { returnOnMargin, unrealisedProfit } from './profit';

/**
 * Limits the loss of an isolated position to its margin. The margin of cross positions can be
 * unknown, as it doesn't limit their loss.
 */
const withinMargin = (
  result: NullableDecimal,
  { margin }: Holding,
  isolated: boolean,
): NullableDecimal =>
  isolated
    ? whenKnown({ result, margin }, (known) => maxDecimal(known.result, known.margin.neg()))
    : result;

export const closingProfit = (
  holding: Holding,
  quantity: OptionalDecimal,
  price: OptionalDecimal,
  isolated: boolean,
): NullableDecimal =>
  withinMargin(unrealisedProfit({ ...holding, quantity }, price), holding, isolated);

/**
 * Estimates profit, fee and net profit of closing a position. An isolated position can't lose more
 * than its margin, including the fee.
 */
export function closingEstimate(
  holding: Holding,
  quantity: OptionalDecimal,
  {
    price,
    feeRate,
    isolated,
  }: { price: OptionalDecimal; feeRate: OptionalDecimal; isolated: boolean },
) {
  const profit = closingProfit(holding, quantity, price, isolated);
  const fee = feeOf(positionValue({ ...holding, quantity }, price), feeRate);
  const netProfit = whenKnown({ profit, fee }, (known) => known.profit.minus(known.fee));
  return { profit, fee, net: withinMargin(netProfit, holding, isolated) };
}

/** Fees that the user has paid are negative. `capitalFee` is the funding. */
export const realisedProfit = (parts: {
  closeProfit: OptionalDecimal;
  tradeFee: OptionalDecimal;
  capitalFee: OptionalDecimal;
}): NullableDecimal =>
  sumOf([parts.closeProfit, parts.tradeFee, parts.capitalFee], (part) => part ?? null);

/** Returns the price at which closing `quantity` of a position yields `profit`. */
export const priceForProfit = (
  holding: Holding,
  quantity: OptionalDecimal,
  profit: OptionalDecimal,
): NullableDecimal =>
  whenKnown({ entry: holding.entryPrice, quantity, profit }, ({ entry, quantity, profit }) => {
    const distance = divideOrNull(profit, quantity);
    if (!distance) return null;
    if (!holding.inverse) return entry.plus(signOf(holding.side).times(distance));
    if (entry.isZero()) return null;
    return divideOrNull(ONE, ONE.div(entry).minus(signOf(holding.side).times(distance)));
  });

const marginShare = (holding: Holding, part: OptionalDecimal): NullableDecimal =>
  whenKnown(
    { margin: holding.margin, part, quantity: holding.quantity },
    ({ margin, part, quantity }) => divideOrNull(margin.times(part), quantity),
  );

export const returnForProfit = (
  holding: Holding,
  quantity: OptionalDecimal,
  profit: OptionalDecimal,
): NullableDecimal => returnOnMargin(profit, marginShare(holding, quantity));

/** `returnRate` is the profit as a fraction of the margin. */
export const profitForReturn = (
  holding: Holding,
  quantity: OptionalDecimal,
  returnRate: OptionalDecimal,
): NullableDecimal =>
  whenKnown(
    { margin: marginShare(holding, quantity), returnRate },
    (known): Decimal => known.margin.times(known.returnRate),
  );
