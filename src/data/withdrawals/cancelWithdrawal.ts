import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import { WITHDRAWAL_STATUS } from '@/lib/withdrawals';
import { fetchWithdrawal, type WithdrawalName, withdrawalPaths } from './withdrawalDetail';

/** Takes back a withdrawal or a payment that still waits: `useTakeBack` of views/withdrawals sends it. */
export function cancelWithdrawal(name: WithdrawalName): Action<unknown> {
  const { cancel, idField } = withdrawalPaths[name.kind];
  return {
    key: `cancelWithdrawal ${name.kind} ${name.id}`,
    path: cancel,
    body: { [idField]: name.id },
    read: anything,
    find: async () => (await fetchWithdrawal(name)).status === WITHDRAWAL_STATUS.cancelled,
  };
}
