import { decimalOrNull, decimalZeroIfMissing, record } from '@/lib/read';
import { isOne, pairNames } from '../leaders/LeaderProfile';

/** The user's settings for copying one lead trader, with the exchange's field names. */
export interface CopySettings {
  /** Copied contracts. A single "ALL" means all contracts that the lead trader offers. */
  readonly followPairs: readonly string[];
  /** Whether contracts that the lead trader adds later are copied as well. */
  readonly autoFollowNewPairs: boolean;
  /** Whole percent of a position's margin; "0" or null if not set. */
  readonly takeProfitRatio: string | null;
  readonly stopLossRatio: string | null;
  /** Balance of the copy's own account, in USDT. */
  readonly subAccountBalance: string | null;
}

export const readCopySettings = record<CopySettings>({
  followPairs: pairNames,
  autoFollowNewPairs: isOne,
  takeProfitRatio: decimalOrNull,
  stopLossRatio: decimalOrNull,
  subAccountBalance: decimalZeroIfMissing,
});
