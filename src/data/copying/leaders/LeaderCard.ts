import {
  decimalOrNull,
  decimalZeroIfMissing,
  flag,
  flagOrFalse,
  integerOrNull,
  integerZeroIfMissing,
  orElse,
  rateOrZero,
  record,
  scalarText,
  textOrEmpty,
} from '@/lib/read';

/**
 * Entry in the list of lead traders, with the exchange's field names. Null if a value isn't known.
 */
export interface LeaderCard {
  readonly uid: string;
  readonly nickName: string;
  readonly avatar: string;
  readonly currentFollowers: number | null;
  readonly maxFollowers: number | null;
  readonly isFull: boolean;
  /** Whether the signed-in user follows the lead trader. */
  readonly isFollowed: boolean;
  /**
   * In spite of their names, these fields belong to the period that was requested for the list.
   * Profit in USDT, the others in percent.
   */
  readonly profit30d: string | null;
  readonly yieldRate30d: string | null;
  readonly maxDrawdown30d: string | null;
  readonly winRate: string | null;
  /** Assets under management, in USDT. Null if the lead trader hides them. */
  readonly aum: string | null;
}

export const readLeaderCard = record<LeaderCard>({
  uid: scalarText,
  nickName: textOrEmpty,
  avatar: textOrEmpty,
  currentFollowers: integerZeroIfMissing,
  maxFollowers: integerOrNull,
  isFull: orElse(flag, true),
  isFollowed: flagOrFalse,
  profit30d: decimalZeroIfMissing,
  yieldRate30d: rateOrZero,
  maxDrawdown30d: decimalOrNull,
  winRate: decimalOrNull,
  aum: decimalOrNull,
});
