import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import { cancelledWithdrawalLookUp, type WithdrawnSum } from './takingBack.lookUp';
import { type WithdrawalId, withdrawalPaths } from './withdrawalDetail';

/**
 * Returns the action that cancels a pending withdrawal, or a pending payment to another user. Send
 * it with `useCancelWithdrawal`.
 */
export function cancelWithdrawalAction(name: WithdrawalId, shown: WithdrawnSum): Action<unknown> {
  const { cancel, idField } = withdrawalPaths[name.kind];
  return {
    key: `cancelWithdrawal ${name.kind} ${name.id}`,
    path: cancel,
    body: { [idField]: name.id },
    read: anything,
    find: cancelledWithdrawalLookUp({ kind: name.kind, id: name.id, shown }),
    // The withdrawal may be executed any moment, so the user can try again without waiting for a
    // missing response.
    mayRepeat: true,
  };
}
