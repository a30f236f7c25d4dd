import { type Decimal, maxDecimal } from '../decimal';
import { type Figure, type Given, quotient, sumOf, whenKnown } from './figure';
import { type Holding, ONE, positionValue, signOf } from './Holding';
import { feeOf } from './orderNeeds';
import { returnOnMargin, unrealisedProfit } from './profit';

/** Profit of closing `quantity` of a position; an isolated one can't lose more than its margin. */
export const closingProfit = (
  holding: Holding,
  quantity: Given,
  price: Given,
  isolated: boolean,
): Figure =>
  whenKnown(
    { profit: unrealisedProfit({ ...holding, quantity }, price), margin: holding.margin },
    ({ profit, margin }) => (isolated ? maxDecimal(profit, margin.neg()) : profit),
  );

/** What closing brings, costs and leaves. Beyond its margin an isolated position owes no fee. */
export function closingEstimate(
  holding: Holding,
  quantity: Given,
  { price, feeRate, isolated }: { price: Given; feeRate: Given; isolated: boolean },
) {
  const profit = closingProfit(holding, quantity, price, isolated);
  const fee = feeOf(positionValue({ ...holding, quantity }, price), feeRate);
  const net = whenKnown({ profit, fee, margin: holding.margin }, ({ profit, fee, margin }) =>
    isolated ? maxDecimal(profit.minus(fee), margin.neg()) : profit.minus(fee),
  );
  return { profit, fee, net };
}

/** What was paid is negative. */
export const realisedProfit = (parts: {
  closeProfit: Given;
  tradeFee: Given;
  capitalFee: Given;
}): Figure => sumOf([parts.closeProfit, parts.tradeFee, parts.capitalFee], (part) => part ?? null);

/** The price at which `quantity` of a position has made `profit`. */
export const targetPrice = (holding: Holding, quantity: Given, profit: Given): Figure =>
  whenKnown({ entry: holding.entryPrice, quantity, profit }, ({ entry, quantity, profit }) => {
    const distance = quotient(profit, quantity);
    if (!distance) return null;
    if (!holding.inverse) return entry.plus(signOf(holding.side).times(distance));
    if (entry.isZero()) return null;
    return quotient(ONE, ONE.div(entry).minus(signOf(holding.side).times(distance)));
  });

/** The margin of a part of a position. */
const marginShare = (holding: Holding, part: Given): Figure =>
  whenKnown(
    { margin: holding.margin, part, quantity: holding.quantity },
    ({ margin, part, quantity }) => quotient(margin.times(part), quantity),
  );

export const targetReturn = (holding: Holding, quantity: Given, profit: Given): Figure =>
  returnOnMargin(profit, marginShare(holding, quantity));

export const profitOfReturn = (holding: Holding, quantity: Given, share: Given): Figure =>
  whenKnown(
    { margin: marginShare(holding, quantity), share },
    (known): Decimal => known.margin.times(known.share),
  );
