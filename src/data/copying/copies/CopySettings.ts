import { decimalOrNull, decimalOrZero, record } from '@/lib/read';
import { isOne, pairNames } from '../leaders/LeaderProfile';

/** How the user copies one lead trader, under the exchange's own names. */
export interface CopySettings {
  /** The contracts that are copied; "ALL" alone stands for every one that he leads. */
  readonly followPairs: readonly string[];
  /** Whether those that he adds later join them. */
  readonly autoFollowNewPairs: boolean;
  /** In whole percent of a position's margin; "0" or null for none. */
  readonly takeProfitRatio: string | null;
  readonly stopLossRatio: string | null;
  /** What the copy's account holds, in USDT. */
  readonly subAccountBalance: string | null;
}

export const readCopySettings = record<CopySettings>({
  followPairs: pairNames,
  autoFollowNewPairs: isOne,
  takeProfitRatio: decimalOrNull,
  stopLossRatio: decimalOrNull,
  subAccountBalance: decimalOrZero,
});
