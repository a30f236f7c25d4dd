import {
  decimalOrNull,
  decimalOrZero,
  flag,
  integer,
  integerOrNull,
  integerOrZero,
  lenientList,
  optional,
  orElse,
  type Reader,
  record,
  text,
  textOrEmpty,
  unlessEmpty,
} from '@/lib/read';

/** A lead trader with the terms on which he is copied, under the exchange's own names. */
export interface LeaderProfile {
  readonly uid: string;
  readonly nickName: string;
  readonly avatar: string;
  readonly intro: string;
  readonly leaderDays: number | null;
  readonly followers: number | null;
  readonly maxFollowers: number | null;
  /** His part of the profit, in percent. */
  readonly profitShareRatio: string | null;
  /** 1 while he leads. */
  readonly status: number;
  /** 0 while his application is looked at, 1 when it was accepted, 2 when not. */
  readonly leaderApplyStatus: number;
  /** The same of a changed profile. */
  readonly updateApplyStatus: number | null;
  /** What others may see. */
  readonly enableFollowers: boolean;
  readonly enableAum: boolean;
  readonly enablePositionSize: boolean;
  /** The least that a copy is started with, in USDT. */
  readonly minSmartFollowAmount: string | null;
  /** Whether his trades are copied at present. */
  readonly enableContractOrder: boolean;
  /** The contracts that he leads; "ALL" alone stands for every one. */
  readonly orderPairs: readonly string[];
  readonly autoFollowNewPairs: boolean;
  /** By the signed-in user; null where only the list of lead traders tells. */
  readonly isFollowed: boolean | null;
}

/** The exchange's way to say yes. */
export const isOne: Reader<boolean> = (value) => value === 1;
const unlessSaid: Reader<boolean> = (value) => unlessEmpty(integer, 1)(value) === 1;

export const pairNames: Reader<string[]> = lenientList(text);

const readProfile = record<LeaderProfile>({
  uid: textOrEmpty,
  nickName: textOrEmpty,
  avatar: textOrEmpty,
  intro: textOrEmpty,
  leaderDays: integerOrZero,
  followers: integerOrZero,
  maxFollowers: integerOrNull,
  profitShareRatio: decimalOrZero,
  status: unlessEmpty(integer, 0),
  leaderApplyStatus: integer,
  updateApplyStatus: integerOrNull,
  enableFollowers: unlessSaid,
  enableAum: unlessSaid,
  enablePositionSize: unlessSaid,
  minSmartFollowAmount: decimalOrNull,
  enableContractOrder: unlessSaid,
  orderPairs: pairNames,
  autoFollowNewPairs: isOne,
  isFollowed: orElse(flag, null),
});

/** Null for whoever has never led nor applied. */
export const readLeaderProfile: Reader<LeaderProfile | null> = optional(readProfile);

export type TraderApplyStatus = 'notTrader' | 'isTrader' | 'inReview' | 'reject';

export function traderApplyStatus(profile: LeaderProfile | null): TraderApplyStatus {
  if (profile?.leaderApplyStatus === 1 && profile.status === 1) return 'isTrader';
  if (profile?.leaderApplyStatus === 0) return 'inReview';
  return profile?.leaderApplyStatus === 2 ? 'reject' : 'notTrader';
}
