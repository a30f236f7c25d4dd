import { decimalText, integer, lenientList, optional, orElse, record, textForm } from '@/lib/read';

const note = orElse(textForm, '');

const readReward = record({
  rewardAmount: decimalText,
  conversionAmount: orElse(optional(decimalText), null),
  rewardCoin: note,
  sendTime: integer,
  userAccountNum: note,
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
