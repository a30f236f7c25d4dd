import { symbolOf } from '@/data/futures/account';
import type { Action, LookUp } from '@/data/sending';
import { anything } from '@/lib/read';
import { findAllCancelled, findOneCancelled } from './cancelled.lookUp';
import type { FuturesOrder } from './FuturesOrder';
import type { FuturesTriggerOrder } from './FuturesTriggerOrder';

const PATH = '/futures/api/order/order_cancel_v2';
const BOTH_KINDS = { isConditionOrder: true, isStandardOrder: true };

const actionOf = (body: object, find: LookUp): Action<unknown> => ({
  key: `${PATH} ${JSON.stringify(body)}`,
  path: PATH,
  body,
  read: anything,
  find,
});

/** Takes back one order of either kind. It may be filled at any moment: nobody waits for a lost answer. */
export function cancellingOf(order: FuturesOrder | FuturesTriggerOrder): Action<unknown> {
  const { id, contractId } = order;
  const body = { contractId, orderId: id, ...BOTH_KINDS };
  return { ...actionOf(body, findOneCancelled(order)), mayRepeat: true };
}

/** Takes back all orders, of one contract where it is given: also planned ones and targets. */
export const cancellingAll = (contractId?: number): Action<unknown> =>
  actionOf(
    { ...(contractId !== undefined && { contractId }), ...BOTH_KINDS },
    findAllCancelled(contractId ?? null, symbolOf(contractId ?? 0)),
  );
