import { decimalOrNull, decimalText, integer, lenientList, record, textOrEmpty } from '@/lib/read';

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

const readPlaced = lenientList(record({ place: integer, reward: readReward }));

/**
 * The exchange gives them no numbers, and several can look alike: friends with masked accounts who
 * have brought the same at once. So each is known by its place; the first of these has `first`.
 */
export const readRewards = (records: readonly unknown[], first: number): Reward[] =>
  readPlaced(records.map((reward, index) => ({ place: first - index, reward }))).map(
    ({ place, reward }) => ({ ...reward, place }),
  );
