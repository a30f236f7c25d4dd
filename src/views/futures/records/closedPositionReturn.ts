import type { ClosedPosition } from '@/data/futures/records';
import { tryParseDecimal } from '@/lib/decimal';
import { closedReturn, type NullableDecimal, whenKnown } from '@/lib/futures';

/** Converts a number of contracts to coins. */
export const closedContractsToCoins = (
  { multiplier }: Pick<ClosedPosition, 'multiplier'>,
  contracts: string | null,
): NullableDecimal =>
  whenKnown(
    { contracts: tryParseDecimal(contracts), size: tryParseDecimal(multiplier) },
    (values) => values.contracts.times(values.size),
  );

/** Returns the profit as a fraction of the position's margin. */
export const closedPositionReturn = (
  position: Pick<
    ClosedPosition,
    | 'roi'
    | 'historyRealizedAmount'
    | 'volume'
    | 'multiplier'
    | 'openEndPrice'
    | 'leverageLevel'
    | 'tradeFee'
  >,
): NullableDecimal =>
  closedReturn({
    roi: tryParseDecimal(position.roi)?.div(100),
    realisedProfit: tryParseDecimal(position.historyRealizedAmount),
    quantity: closedContractsToCoins(position, position.volume),
    entryPrice: tryParseDecimal(position.openEndPrice),
    leverage: tryParseDecimal(position.leverageLevel),
    tradeFee: tryParseDecimal(position.tradeFee),
  });
