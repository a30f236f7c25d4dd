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
import { copyingList } from '../recordPages';

const plainSymbol: Reader<string> = (value) => textOrEmpty(value).replaceAll('-', '');

/** A position that a lead trader holds, under the exchange's own names; null is what he hides. */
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
  /** The mark price when it was sent. */
  indexPrice: decimalOrNull,
  /** The margin. */
  openAmount: decimalOrNull,
  unRealizedAmount: decimalOrNull,
  /** A fraction of the margin. */
  yieldRate: decimalOrNull,
  historyRealizedAmount: decimalOrNull,
  closeProfit: decimalOrNull,
  /** What was paid is negative. */
  tradeFee: decimalOrNull,
  capitalFee: decimalOrNull,
});

export type LeaderPosition = ReturnType<typeof readLeaderPosition>;

/** Of a contract there is one for each side, as a rule. */
export const positionId = ({ id, symbol, side }: LeaderPosition) => id || `${symbol} ${side}`;

export const leaderPositions = (uid: string) =>
  copyingList({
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

/** As the closed positions of the user's own account. */
const readLeaderHistoryPosition = (value: unknown): ClosedPosition => {
  const { totalVolume: volume, yieldRate: roi, ...position } = readClosedFields(value);
  return { ...position, mergeSplitMode: null, volume, roi };
};

export const leaderHistoryPositions = (uid: string) =>
  copyingList({
    path: '/follow/leader/history/position',
    method: 'POST',
    params: { uid },
    read: readLeaderHistoryPosition,
  });
