import { queryOptions } from '@tanstack/react-query';
import { optional, orElse, record, textForm } from '@/lib/read';
import type { GivenBonus } from '@/lib/transfer';
import { dataOrThrow, get, responseIsSuccess } from '@/net/http';

const detail = orElse(optional(textForm), null);

const readBonus = optional(
  record<GivenBonus>({
    couponType: detail,
    availableBonus: detail,
    availableAmount: detail,
    frozenAmount: detail,
    amountTotal: detail,
    amountUsed: detail,
  }),
);

const NO_ANSWER = '-1';

/** The bonus that is in use; null when there is none, which a refusal says too. */
export const activeBonusQuery = queryOptions({
  queryKey: ['activeBonus'],
  staleTime: 0,
  queryFn: async ({ signal }): Promise<GivenBonus | null> => {
    const path = '/futures/api/api/bonus/get_active_bonus';
    const result = await get(path, { read: readBonus, signal });
    const isLost = result.code === NO_ANSWER || /^5\d\d$/.test(result.code);
    if (!responseIsSuccess(result) && isLost) dataOrThrow(result);
    return result.data;
  },
});
