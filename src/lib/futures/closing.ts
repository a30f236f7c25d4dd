import { type Decimal, maxDecimal } from '../decimal';
import { type Figure, type Given, quotient, sumOf, whenKnown } from './figure';
import { type Holding, ONE, positionValue, signOf } from './Holding';
import { feeOf } from './orderNeeds';
import { returnOnMargin, unrealisedProfit } from './profit';

/** An isolated position can't lose more than its margin; of a cross one that needn't be known. */
const withinMargin = (result: Figure, { margin }: Holding, isolated: boolean): Figure =>
  isolated
    ? whenKnown({ result, margin }, (known) => maxDecimal(known.result, known.margin.neg()))
    : result;

/** Profit of closing `quantity` of a position. */
export const closingProfit = (
  holding: Holding,
  quantity: Given,
  price: Given,
  isolated: boolean,
): Figure => withinMargin(unrealisedProfit({ ...holding, quantity }, price), holding, isolated);

/** What closing brings, costs and leaves. Beyond its margin an isolated position owes no fee. */
export function closingEstimate(
  holding: Holding,
  quantity: Given,
  { price, feeRate, isolated }: { price: Given; feeRate: Given; isolated: boolean },
) {
  const profit = closingProfit(holding, quantity, price, isolated);
  const fee = feeOf(positionValue({ ...holding, quantity }, price), feeRate);
  const rest = whenKnown({ profit, fee }, (known) => known.profit.minus(known.fee));
  return { profit, fee, net: withinMargin(rest, holding, isolated) };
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
