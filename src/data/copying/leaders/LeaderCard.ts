import {
  decimalOrNull,
  decimalOrZero,
  flag,
  flagOrFalse,
  integerOrNull,
  integerOrZero,
  orElse,
  rateOrZero,
  record,
  textForm,
  textOrEmpty,
} from '@/lib/read';

/** A lead trader as the list shows him, under the exchange's own names; null is "not known". */
export interface LeaderCard {
  readonly uid: string;
  readonly nickName: string;
  readonly avatar: string;
  readonly currentFollowers: number | null;
  readonly maxFollowers: number | null;
  readonly isFull: boolean;
  /** By the signed-in user. */
  readonly isFollowed: boolean;
  /** Of the list's period, whatever the names say: in USDT and in percent. */
  readonly profit30d: string | null;
  readonly yieldRate30d: string | null;
  readonly maxDrawdown30d: string | null;
  readonly winRate: string | null;
  /** Null when he hides it. */
  readonly aum: string | null;
}

export const readLeaderCard = record<LeaderCard>({
  uid: textForm,
  nickName: textOrEmpty,
  avatar: textOrEmpty,
  currentFollowers: integerOrZero,
  maxFollowers: integerOrNull,
  isFull: orElse(flag, true),
  isFollowed: flagOrFalse,
  profit30d: decimalOrZero,
  yieldRate30d: rateOrZero,
  maxDrawdown30d: decimalOrNull,
  winRate: decimalOrNull,
  aum: decimalOrNull,
});
