import { decimalOrNull, integerOrNull, record, textOrEmpty } from '@/lib/read';

export const readInvitationReward = record({
  rewardAmount: decimalOrNull,
  conversionAmount: decimalOrNull,
  rewardCoin: textOrEmpty,
  sendTime: integerOrNull,
  userAccountNum: textOrEmpty,
});

/**
 * Reward for an invited friend. Rewards have no ID, and two can be identical: friends with masked
 * account names who earned the same amount at the same time.
 */
export type InvitationReward = ReturnType<typeof readInvitationReward>;
