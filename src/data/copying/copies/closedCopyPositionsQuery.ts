import { readMarginMode } from '@/data/futures/account';
import type { ClosedPosition } from '@/data/futures/records';
import {
  decimalOrNull,
  integerOrNull,
  oneOf,
  orElse,
  record,
  textOrEmpty,
  wholeNumber,
} from '@/lib/read';
import { copyingListQuery } from '../recordPages';

const readClosed = record({
  symbol: textOrEmpty,
  side: orElse(oneOf('BUY', 'SELL'), null),
  positionType: readMarginMode,
  leverageLevel: integerOrNull,
  status: wholeNumber,
  openEndPrice: decimalOrNull,
  closePrice: decimalOrNull,
  totalVolume: decimalOrNull,
  closedVolume: decimalOrNull,
  multiplier: decimalOrNull,
  /** `closeProfit` is the total profit, `closePnl` only that of closing the position. */
  closeProfit: decimalOrNull,
  closePnl: decimalOrNull,
  tradeFee: decimalOrNull,
  capitalFee: decimalOrNull,
  /** In percent. */
  yieldRate: decimalOrNull,
  openTime: integerOrNull,
  closeTime: integerOrNull,
});

/** Converts a record to the format of the user's own closed positions. */
const readCopyHistoryPosition = (value: unknown): ClosedPosition => {
  const position = readClosed(value);
  const { symbol, side, openTime, closeTime, closeProfit, closePnl } = position;
  return {
    contractOtherName: symbol.replaceAll('-', ''),
    side,
    positionType: position.positionType,
    mergeSplitMode: null,
    leverageLevel: position.leverageLevel,
    status: position.status,
    openEndPrice: position.openEndPrice,
    closePrice: position.closePrice,
    volume: position.totalVolume,
    closeVolume: position.closedVolume,
    multiplier: position.multiplier,
    historyRealizedAmount: closeProfit,
    closeProfit: closePnl,
    tradeFee: position.tradeFee,
    capitalFee: position.capitalFee,
    roi: position.yieldRate,
    ctime: openTime,
    mtime: closeTime,
  };
};

/**
 * Closed positions from copying a lead trader, the latest first. With `before`, only those that
 * were opened before this time, and so belong to earlier copies.
 */
export const closedCopyPositionsQuery = (leaderUid: string, before: number | null = null) =>
  copyingListQuery({
    path: '/follow/follower/contract/history/position',
    method: 'GET',
    params: { leaderUid },
    read: readCopyHistoryPosition,
    before,
    timeOf: ({ ctime }) => ctime,
  });
