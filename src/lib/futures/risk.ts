import { Decimal } from '../decimal';
import { type Figure, type Given, quotient, sumOf, whenKnown } from './figure';
import { type Holding, keepRateOf, maxFeeRateOf, positionValue } from './Holding';
import { unrealisedProfit } from './profit';

/** A position at the mark price of its contract. */
export interface MarkedHolding extends Holding {
  contractId: number | string;
  markPrice: Given;
}

/** What the margin ratio shows once nothing is left to hold a position. */
const EXHAUSTED = new Decimal('0.9999');

export const isolatedMarginRatio = (holding: Holding, markPrice: Given): Figure =>
  whenKnown(
    {
      value: positionValue(holding, markPrice),
      margin: holding.margin,
      profit: unrealisedProfit(holding, markPrice),
    },
    ({ value, margin, profit }) =>
      ratio(
        keepRateOf(holding).times(value),
        margin.plus(profit).minus(maxFeeRateOf(holding).times(value)),
      ),
  );

/** `balance` is the account's `accountNormal`, `holdings` all its cross positions. */
export const crossMarginRatio = (balance: Given, holdings: readonly MarkedHolding[]): Figure =>
  whenKnown(
    {
      balance,
      keep: keepMargin(holdings),
      profit: sumOf(holdings, markedProfit),
      reserve: feeReserve(holdings),
    },
    ({ balance, keep, profit, reserve }) => ratio(keep, balance.plus(profit).minus(reserve)),
  );

/** What the cross positions of other contracts leave to those of one: W'. */
export const crossBalanceBeside = (balance: Given, others: readonly MarkedHolding[]): Figure =>
  whenKnown(
    {
      balance,
      keep: keepMargin(others),
      profit: sumOf(others, markedProfit),
      reserve: feeReserve(others),
    },
    ({ balance, keep, profit, reserve }) => balance.plus(profit).minus(keep).minus(reserve),
  );

const markedProfit = (holding: MarkedHolding) => unrealisedProfit(holding, holding.markPrice);

const keepMargin = (holdings: readonly MarkedHolding[]) =>
  sumOf(holdings, (holding) =>
    whenKnown({ value: positionValue(holding, holding.markPrice) }, ({ value }) =>
      keepRateOf(holding).times(value),
    ),
  );

/** Long and short of one contract close against each other: only the difference costs a fee. */
function feeReserve(holdings: readonly MarkedHolding[]): Figure {
  const contracts = new Set(holdings.map((holding) => holding.contractId));
  return sumOf([...contracts], (contractId) => {
    const sides = holdings.filter((holding) => holding.contractId === contractId);
    return whenKnown({ difference: sumOf(sides, signedValue) }, ({ difference }) =>
      difference.abs().times(sides.map(maxFeeRateOf).at(-1) ?? 0),
    );
  });
}

const signedValue = (holding: MarkedHolding) =>
  whenKnown({ value: positionValue(holding, holding.markPrice) }, ({ value }) =>
    holding.side === 'long' ? value : value.neg(),
  );

const ratio = (needed: Decimal, left: Decimal) => (left.gt(0) ? quotient(needed, left) : EXHAUSTED);
