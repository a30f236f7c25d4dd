import { readMarginMode, readOrderSplitMode } from '@/data/futures/account';
import {
  decimalOrNull,
  decimalOrZero,
  integerOrNull,
  oneOf,
  optional,
  orElse,
  record,
  textOrEmpty,
  wholeNumber,
} from '@/lib/read';
import { futuresRecordList } from './recordPages';

const readClosed = record({
  contractOtherName: textOrEmpty,
  /** "BUY" for a long position. */
  side: orElse(oneOf('BUY', 'SELL'), null),
  positionType: readMarginMode,
  mergeSplitMode: optional(readOrderSplitMode),
  leverageLevel: integerOrNull,
  /** 0 when nothing of it is left. */
  status: wholeNumber,
  openEndPrice: decimalOrNull,
  closePrice: decimalOrNull,
  /** In contracts: all that was opened, and what of it has been closed. */
  volume: decimalOrNull,
  closeVolume: decimalOrNull,
  multiplier: decimalOrNull,
  historyRealizedAmount: decimalOrZero,
  closeProfit: decimalOrZero,
  /** What was paid is negative. */
  tradeFee: decimalOrZero,
  capitalFee: decimalOrZero,
  /** In percent. */
  roi: decimalOrNull,
  ctime: integerOrNull,
  mtime: integerOrNull,
});

/** A position that has been closed, in part or as a whole. */
export type ClosedPosition = ReturnType<typeof readClosed>;

export interface PositionHistoryFilter {
  readonly contractId?: number | undefined;
  readonly side?: 'BUY' | 'SELL' | undefined;
}

/** The latest first. One that is closed bit by bit comes several times, under one id. */
export const positionHistory = ({ contractId, side }: PositionHistoryFilter) =>
  futuresRecordList<ClosedPosition>({
    path: '/futures/api/position/history_position_list',
    list: 'positionList',
    body: { ...(contractId !== undefined && { contractId }), ...(side && { side }) },
    read: readClosed,
  });
