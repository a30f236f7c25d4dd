import { Decimal } from '../decimal';
import { type Holding, keepRateOf, maxFeeRateOf, positionValue } from './Holding';
import {
  divideOrNull,
  type NullableDecimal,
  type OptionalDecimal,
  sumOf,
  whenKnown,
} from './nullableDecimals';
import { unrealisedProfit } from './profit';

export interface MarkedHolding extends Holding {
  contractId: number | string;
  markPrice: OptionalDecimal;
}

/** Displayed margin ratio of a position whose margin is used up. */
const EXHAUSTED = new Decimal('0.9999');

export const isolatedMarginRatio = (
  holding: Holding,
  markPrice: OptionalDecimal,
): NullableDecimal =>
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

/**
 * Returns the margin ratio of all cross positions of an account. `balance` comes from
 * `accountNormal`.
 */
export const crossMarginRatio = (
  balance: OptionalDecimal,
  holdings: readonly MarkedHolding[],
): NullableDecimal =>
  whenKnown(
    {
      balance,
      keep: maintenanceMargin(holdings),
      profit: sumOf(holdings, markedProfit),
      reserve: feeReserve(holdings),
    },
    ({ balance, keep, profit, reserve }) => ratio(keep, balance.plus(profit).minus(reserve)),
  );

/**
 * Returns the balance that is left for the cross positions of one contract. `others` are the cross
 * positions of all other contracts.
 */
export const balanceForContract = (
  balance: OptionalDecimal,
  others: readonly MarkedHolding[],
): NullableDecimal =>
  whenKnown(
    {
      balance,
      keep: maintenanceMargin(others),
      profit: sumOf(others, markedProfit),
      reserve: feeReserve(others),
    },
    ({ balance, keep, profit, reserve }) => balance.plus(profit).minus(keep).minus(reserve),
  );

const markedProfit = (holding: MarkedHolding) => unrealisedProfit(holding, holding.markPrice);

const maintenanceMargin = (holdings: readonly MarkedHolding[]) =>
  sumOf(holdings, (holding) =>
    whenKnown({ value: positionValue(holding, holding.markPrice) }, ({ value }) =>
      keepRateOf(holding).times(value),
    ),
  );

/**
 * Returns the reserve for closing fees. Long and short positions of the same contract offset each
 * other, so that only the difference costs a fee.
 */
function feeReserve(holdings: readonly MarkedHolding[]): NullableDecimal {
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

const ratio = (needed: Decimal, available: Decimal) =>
  available.gt(0) ? divideOrNull(needed, available) : EXHAUSTED;
