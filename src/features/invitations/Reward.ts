import { decimalOrNull, decimalText, integer, lenientList, record, textOrEmpty } from '@/lib/read';

const readReward = record({
  rewardAmount: decimalText,
  conversionAmount: decimalOrNull,
  rewardCoin: textOrEmpty,
  sendTime: integer,
  userAccountNum: textOrEmpty,
});

export interface Reward extends ReturnType<typeof readReward> {
  readonly id: string;
}

/**
 * The exchange gives them no numbers, and pays several at once: friends whose masked accounts look
 * alike have brought one each.
 */
export function readRewards(records: unknown): Reward[] {
  const alike = new Map<string, number>();
  return lenientList(readReward)(records).map((reward) => {
    const { userAccountNum, sendTime, rewardAmount, rewardCoin } = reward;
    const look = `${userAccountNum} ${sendTime} ${rewardAmount} ${rewardCoin}`;
    const count = (alike.get(look) ?? 0) + 1;
    alike.set(look, count);
    return { ...reward, id: `${look} ${count}` };
  });
}
