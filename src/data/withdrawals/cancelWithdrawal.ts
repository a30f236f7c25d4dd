import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import { findTakenBack, type WithdrawnSum } from './takingBack.lookUp';
import { type WithdrawalName, withdrawalPaths } from './withdrawalDetail';

/** Takes back a withdrawal or a payment that still waits: `useTakeBack` of views/withdrawals sends it. */
export function cancelWithdrawal(name: WithdrawalName, shown: WithdrawnSum): Action<unknown> {
  const { cancel, idField } = withdrawalPaths[name.kind];
  return {
    key: `cancelWithdrawal ${name.kind} ${name.id}`,
    path: cancel,
    body: { [idField]: name.id },
    read: anything,
    find: findTakenBack({ kind: name.kind, id: name.id, shown }),
    // It leaves soon: whoever wants it back doesn't wait for a lost answer.
    mayRepeat: true,
  };
}
