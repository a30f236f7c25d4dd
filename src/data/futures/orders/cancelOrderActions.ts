import { symbolOfContract } from '@/data/futures/account';
import type { Action, LookUp } from '@/data/sending';
import { anything } from '@/lib/read';
import { allFuturesCancelledLookUp, cancelledFuturesOrderLookUp } from './cancelledOrders.lookUp';
import type { FuturesOrder } from './FuturesOrder';
import type { FuturesTriggerOrder } from './FuturesTriggerOrder';

const PATH = '/futures/api/order/order_cancel_v2';
const BOTH_KINDS = { isConditionOrder: true, isStandardOrder: true };

const createCancelAction = (body: object, lookUp: LookUp): Action<unknown> => ({
  key: `${PATH} ${JSON.stringify(body)}`,
  path: PATH,
  body,
  read: anything,
  lookUp,
});

/**
 * Returns the action that cancels an order of either kind. The user can tap again while the
 * response is missing, as the order may be filled at any moment.
 */
export function cancelFuturesOrderAction(
  order: FuturesOrder | FuturesTriggerOrder,
): Action<unknown> {
  const { id, contractId } = order;
  const body = { contractId, orderId: id, ...BOTH_KINDS };
  return { ...createCancelAction(body, cancelledFuturesOrderLookUp(order)), mayRepeat: true };
}

/**
 * Returns the action that cancels all orders, including planned orders, take profits and stop
 * losses. Without `contractId`, those of all contracts.
 */
export const cancelAllFuturesOrdersAction = (contractId?: number): Action<unknown> =>
  createCancelAction(
    { ...(contractId !== undefined && { contractId }), ...BOTH_KINDS },
    allFuturesCancelledLookUp(contractId ?? null, symbolOfContract(contractId ?? 0)),
  );
