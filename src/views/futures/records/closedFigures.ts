import type { ClosedPosition } from '@/data/futures/records';
import { tryParseDecimal } from '@/lib/decimal';
import { closedReturn, type Figure, whenKnown } from '@/lib/futures';

/** So many of its contracts, in coins. */
export const closedCoins = (
  { multiplier }: Pick<ClosedPosition, 'multiplier'>,
  contracts: string | null,
): Figure =>
  whenKnown({ contracts: tryParseDecimal(contracts), size: tryParseDecimal(multiplier) }, (known) =>
    known.contracts.times(known.size),
  );

/** What it has brought, as a share of its margin. */
export const returnOfClosed = (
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
): Figure =>
  closedReturn({
    roi: tryParseDecimal(position.roi)?.div(100),
    realisedProfit: tryParseDecimal(position.historyRealizedAmount),
    quantity: closedCoins(position, position.volume),
    entryPrice: tryParseDecimal(position.openEndPrice),
    leverage: tryParseDecimal(position.leverageLevel),
    tradeFee: tryParseDecimal(position.tradeFee),
  });
