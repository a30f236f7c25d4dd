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
import { copyingList } from '../recordPages';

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
  /** The whole profit, and that of closing alone. */
  closeProfit: decimalOrNull,
  closePnl: decimalOrNull,
  tradeFee: decimalOrNull,
  capitalFee: decimalOrNull,
  /** In percent. */
  yieldRate: decimalOrNull,
  openTime: integerOrNull,
  closeTime: integerOrNull,
});

/** As the closed positions of the user's own account. */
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

/** What copying a lead trader has closed, in all copies of him or in those before a time; the latest first. */
export const copyHistoryPositions = (leaderUid: string, before: number | null = null) =>
  copyingList({
    path: '/follow/follower/contract/history/position',
    method: 'GET',
    params: { leaderUid },
    read: readCopyHistoryPosition,
    before,
    timeOf: ({ ctime }) => ctime,
  });
