import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import { cancelledWithdrawalLookUp, type WithdrawnSum } from './cancelledWithdrawal.lookUp';
import { type WithdrawalId, withdrawalPaths } from './withdrawalDetail';

/**
 * Returns the action that cancels a pending withdrawal, or a pending payment to another user. Send
 * it with `useCancelWithdrawal`.
 */
export function cancelWithdrawalAction(
  withdrawal: WithdrawalId,
  shown: WithdrawnSum,
): Action<unknown> {
  const { cancel, idField } = withdrawalPaths[withdrawal.kind];
  return {
    key: `cancelWithdrawal ${withdrawal.kind} ${withdrawal.id}`,
    path: cancel,
    body: { [idField]: withdrawal.id },
    read: anything,
    lookUp: cancelledWithdrawalLookUp({ kind: withdrawal.kind, id: withdrawal.id, shown }),
    // The withdrawal may be executed any moment, so the user can try again without waiting for a
    // missing response.
    mayRepeat: true,
  };
}
