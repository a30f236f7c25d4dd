import { readMarginMode, readOrderSplitMode } from '@/data/futures/account';
import {
  decimalOrNull,
  decimalZeroIfMissing,
  integerOrNull,
  oneOf,
  optional,
  orElse,
  record,
  textOrEmpty,
  wholeNumber,
} from '@/lib/read';
import { futuresRecordsQuery } from './recordPages';

const readClosed = record({
  contractOtherName: textOrEmpty,
  /** `BUY` for a long position. */
  side: orElse(oneOf('BUY', 'SELL'), null),
  positionType: readMarginMode,
  mergeSplitMode: optional(readOrderSplitMode),
  leverageLevel: integerOrNull,
  /** 0 if the position is closed completely. */
  status: wholeNumber,
  openEndPrice: decimalOrNull,
  closePrice: decimalOrNull,
  /**
   * In contracts: the volume that was opened, and the part of it that was closed (`closeVolume`).
   */
  volume: decimalOrNull,
  closeVolume: decimalOrNull,
  multiplier: decimalOrNull,
  historyRealizedAmount: decimalZeroIfMissing,
  closeProfit: decimalZeroIfMissing,
  /** Fees that the user has paid are negative. */
  tradeFee: decimalZeroIfMissing,
  capitalFee: decimalZeroIfMissing,
  /** In percent. */
  roi: decimalOrNull,
  ctime: integerOrNull,
  mtime: integerOrNull,
});

/** Position that was closed completely or in part. */
export type ClosedPosition = ReturnType<typeof readClosed>;

export interface PositionHistoryFilter {
  readonly contractId?: number | undefined;
  readonly side?: 'BUY' | 'SELL' | undefined;
}

/**
 * Closed positions, newest first. A position that was closed in several steps appears several times
 * with the same ID, so there is no `idOf`.
 */
export const positionHistoryQuery = ({ contractId, side }: PositionHistoryFilter) =>
  futuresRecordsQuery<ClosedPosition>({
    path: '/futures/api/position/history_position_list',
    listField: 'positionList',
    body: { ...(contractId !== undefined && { contractId }), ...(side && { side }) },
    read: readClosed,
  });
