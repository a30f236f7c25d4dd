import { decimalOrNull, decimalText, integer, record, textOrEmpty } from '@/lib/read';

const readReward = record({
  rewardAmount: decimalText,
  conversionAmount: decimalOrNull,
  rewardCoin: textOrEmpty,
  sendTime: integer,
  userAccountNum: textOrEmpty,
});

export interface Reward extends ReturnType<typeof readReward> {
  /** Counted from the oldest one: it stays the same while new ones come on top. */
  readonly place: number;
}

/**
 * The exchange gives them no numbers, and several can look alike: friends with masked accounts who
 * have brought the same at once. So each is known by its place.
 */
export const readPlacedReward = (sent: unknown, place: number): Reward => ({
  ...readReward(sent),
  place,
});
