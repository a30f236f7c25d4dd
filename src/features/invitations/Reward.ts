import { decimalOrNull, integerOrNull, record, textOrEmpty } from '@/lib/read';

export const readReward = record({
  rewardAmount: decimalOrNull,
  conversionAmount: decimalOrNull,
  rewardCoin: textOrEmpty,
  sendTime: integerOrNull,
  userAccountNum: textOrEmpty,
});

/**
 * What a friend has brought. The exchange gives these no numbers, and several can look alike: friends with masked
 * accounts who have brought the same at once.
 */
export type Reward = ReturnType<typeof readReward>;
