import { readMarginMode } from '@/data/futures/account';
import type { ClosedPosition } from '@/data/futures/records';
import {
  decimalOrNull,
  idOrEmpty,
  integer,
  integerOrNull,
  oneOf,
  orElse,
  type Reader,
  record,
  textOrEmpty,
} from '@/lib/read';
import { copyingListQuery } from '../recordPages';

const plainSymbol: Reader<string> = (value) => textOrEmpty(value).replaceAll('-', '');

/**
 * Open position of a lead trader, with the exchange's field names. Null for values that the lead
 * trader hides.
 */
const readLeaderPosition = record({
  id: idOrEmpty,
  symbol: plainSymbol,
  /** "BUY" for a long position. */
  side: oneOf('BUY', 'SELL'),
  positionType: readMarginMode,
  leverageLevel: integerOrNull,
  /** In contracts. */
  volume: decimalOrNull,
  multiplier: decimalOrNull,
  openPrice: decimalOrNull,
  /** Mark price at the time of the response. */
  indexPrice: decimalOrNull,
  /** Margin. */
  openAmount: decimalOrNull,
  unRealizedAmount: decimalOrNull,
  /** Fraction of the margin. */
  yieldRate: decimalOrNull,
  historyRealizedAmount: decimalOrNull,
  closeProfit: decimalOrNull,
  /** Fees that the lead trader has paid are negative. */
  tradeFee: decimalOrNull,
  /** Funding fees. */
  capitalFee: decimalOrNull,
});

export type LeaderPosition = ReturnType<typeof readLeaderPosition>;

/**
 * Returns the ID of a position or, if the exchange sends none, its contract and side. Normally
 * there is only one position for each.
 */
export const positionId = ({ id, symbol, side }: LeaderPosition) => id || `${symbol} ${side}`;

export const leaderPositionsQuery = (uid: string) =>
  copyingListQuery({
    path: '/follow/leader/current/position',
    method: 'POST',
    params: { uid },
    read: readLeaderPosition,
    idOf: positionId,
  });

const readClosedFields = record({
  contractOtherName: textOrEmpty,
  side: orElse(oneOf('BUY', 'SELL'), null),
  positionType: readMarginMode,
  leverageLevel: integerOrNull,
  status: orElse(integer, 1),
  openEndPrice: decimalOrNull,
  closePrice: decimalOrNull,
  totalVolume: decimalOrNull,
  closeVolume: decimalOrNull,
  multiplier: decimalOrNull,
  historyRealizedAmount: decimalOrNull,
  closeProfit: decimalOrNull,
  tradeFee: decimalOrNull,
  capitalFee: decimalOrNull,
  yieldRate: decimalOrNull,
  ctime: integerOrNull,
  mtime: integerOrNull,
});

/** Converts a record to the format of the user's own closed positions. */
const readLeaderHistoryPosition = (value: unknown): ClosedPosition => {
  const { totalVolume: volume, yieldRate: roi, ...position } = readClosedFields(value);
  return { ...position, mergeSplitMode: null, volume, roi };
};

export const closedLeaderPositionsQuery = (uid: string) =>
  copyingListQuery({
    path: '/follow/leader/history/position',
    method: 'POST',
    params: { uid },
    read: readLeaderHistoryPosition,
  });
