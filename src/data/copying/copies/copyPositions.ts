import { type FuturesPosition, type MarginAccount, readMarginMode } from '@/data/futures/account';
import type { ClosedPosition } from '@/data/futures/records';
import { COPIED_RATES } from '@/lib/copying';
import { tryParseDecimal } from '@/lib/decimal';
import { sumOf, whenKnown } from '@/lib/futures';
import {
  decimalOrNull,
  decimalText,
  integer,
  integerOrNull,
  oneOf,
  optional,
  orElse,
  type Reader,
  record,
  text,
  textForm,
} from '@/lib/read';
import { askAll, copyingList } from '../recordPages';
import type { CopySettings } from './CopySettings';

/** Copies trade in USDT only. */
const COIN = 'USDT';

const readOpen = record({
  positionId: textForm,
  contractId: integer,
  symbol: text,
  /** "BUY" for a long position. */
  side: oneOf('BUY', 'SELL'),
  positionType: readMarginMode,
  leverage: integer,
  volume: decimalText,
  openAvgPrice: decimalText,
  positionMargin: decimalOrNull,
  /** The mark price when it was sent. */
  tagPrice: decimalOrNull,
  unrealizedPnl: decimalOrNull,
  unrealizedRoi: decimalOrNull,
  reducePrice: decimalOrNull,
  keepRate: orElse(decimalText, COPIED_RATES.keepRate.toString()),
  maxFeeRate: orElse(decimalText, COPIED_RATES.maxFeeRate.toString()),
});

/** A copied position is one of futures, in an account of its own. */
const readCopyPosition: Reader<FuturesPosition> = (value) => {
  const position = readOpen(value);
  return {
    id: position.positionId,
    contractId: position.contractId,
    symbol: position.symbol.replaceAll('-', ''),
    marginCoin: COIN,
    orderSide: position.side,
    positionType: position.positionType,
    mergeSplitMode: 'merged',
    leverageLevel: position.leverage,
    positionVolume: position.volume,
    canCloseVolume: position.volume,
    openAvgPrice: position.openAvgPrice,
    indexPrice: position.tagPrice,
    reducePrice: position.reducePrice,
    openAmount: position.positionMargin,
    keepRate: position.keepRate,
    maxFeeRate: position.maxFeeRate,
    unRealizedAmount: position.unrealizedPnl,
    returnRate: position.unrealizedRoi,
    closeProfit: null,
    tradeFee: null,
    capitalFee: null,
    profitRealizedAmount: null,
    adlLevel: null,
    triggerMinPrice: null,
    triggerMaxPrice: null,
  };
};

/** All positions that copying a lead trader has opened, as they are now. */
export const askCopyPositions = (leaderUid: string, signal?: AbortSignal) =>
  askAll(
    {
      path: '/follow/follower/contract/current/position',
      method: 'GET',
      params: { leaderUid },
      size: 100,
      read: readCopyPosition,
    },
    signal,
  );

/** What the positions of a copy stand on: its own money alone. */
export function marginAccountOf(
  settings: CopySettings | null,
  positions: readonly FuturesPosition[],
): MarginAccount {
  const balance = tryParseDecimal(settings?.subAccountBalance);
  const isolated = sumOf(
    positions.filter(({ positionType }) => positionType === 'isolated'),
    ({ openAmount }) => tryParseDecimal(openAmount),
  );
  return {
    balance: whenKnown({ balance, isolated }, (known) => known.balance.minus(known.isolated)),
    positions,
  };
}

const readClosed = record({
  symbol: text,
  side: oneOf('BUY', 'SELL'),
  positionType: readMarginMode,
  leverageLevel: integerOrNull,
  status: optional(integer, 0),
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
const readCopyHistoryPosition: Reader<ClosedPosition> = (value) => {
  const position = readClosed(value);
  const { symbol, side, openTime, closeTime, closeProfit, closePnl } = position;
  return {
    id: [symbol, side, openTime, closeTime].join(' '),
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

/** What copying a lead trader has closed, in all copies of him; the latest first. */
export const copyHistoryPositions = (leaderUid: string) =>
  copyingList({
    path: '/follow/follower/contract/history/position',
    method: 'GET',
    params: { leaderUid },
    read: readCopyHistoryPosition,
    idOf: ({ id }) => id,
  });
