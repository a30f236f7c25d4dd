import {
  decimalOrNull,
  decimalZeroIfMissing,
  flag,
  integer,
  integerOrNull,
  integerZeroIfMissing,
  lenientList,
  optional,
  orElse,
  type Reader,
  record,
  text,
  textOrEmpty,
  unlessEmpty,
} from '@/lib/read';

/** Profile of a lead trader and the terms for copying them, with the exchange's field names. */
export interface LeaderProfile {
  readonly uid: string;
  readonly nickName: string;
  readonly avatar: string;
  readonly intro: string;
  readonly leaderDays: number | null;
  readonly followers: number | null;
  readonly maxFollowers: number | null;
  /** The lead trader's share of the profit, in percent. */
  readonly profitShareRatio: string | null;
  /** 1 if the user is a lead trader at the moment. */
  readonly status: number;
  /** State of the application: 0 in review, 1 accepted, 2 refused. */
  readonly leaderApplyStatus: number;
  /** State of a change to the profile, with the same values. */
  readonly updateApplyStatus: number | null;
  /** Whether other users see the lead trader's followers, assets and position sizes. */
  readonly enableFollowers: boolean;
  readonly enableAum: boolean;
  readonly enablePositionSize: boolean;
  /** Minimum amount to start a copy, in USDT. */
  readonly minSmartFollowAmount: string | null;
  /** Whether the lead trader's trades are copied at the moment. */
  readonly enableContractOrder: boolean;
  /** Contracts that can be copied. A single "ALL" means all of them. */
  readonly orderPairs: readonly string[];
  readonly autoFollowNewPairs: boolean;
  /**
   * Whether the signed-in user follows the lead trader. Null if only the list of lead traders
   * contains this.
   */
  readonly isFollowed: boolean | null;
}

/** Reads a flag that the exchange sends as 1 for yes. */
export const isOne: Reader<boolean> = (value) => value === 1;
const trueIfMissing: Reader<boolean> = (value) => unlessEmpty(integer, 1)(value) === 1;

export const pairNames: Reader<string[]> = lenientList(text);

const readProfile = record<LeaderProfile>({
  uid: textOrEmpty,
  nickName: textOrEmpty,
  avatar: textOrEmpty,
  intro: textOrEmpty,
  leaderDays: integerZeroIfMissing,
  followers: integerZeroIfMissing,
  maxFollowers: integerOrNull,
  profitShareRatio: decimalZeroIfMissing,
  status: unlessEmpty(integer, 0),
  leaderApplyStatus: integer,
  updateApplyStatus: integerOrNull,
  enableFollowers: trueIfMissing,
  enableAum: trueIfMissing,
  enablePositionSize: trueIfMissing,
  minSmartFollowAmount: decimalOrNull,
  enableContractOrder: trueIfMissing,
  orderPairs: pairNames,
  autoFollowNewPairs: isOne,
  isFollowed: orElse(flag, null),
});

/** Null if the user has never been a lead trader, nor applied to become one. */
export const readLeaderProfile: Reader<LeaderProfile | null> = optional(readProfile);

export type TraderApplyStatus = 'notTrader' | 'isTrader' | 'inReview' | 'reject';

export function traderApplyStatus(profile: LeaderProfile | null): TraderApplyStatus {
  if (profile?.leaderApplyStatus === 1 && profile.status === 1) return 'isTrader';
  if (profile?.leaderApplyStatus === 0) return 'inReview';
  return profile?.leaderApplyStatus === 2 ? 'reject' : 'notTrader';
}
