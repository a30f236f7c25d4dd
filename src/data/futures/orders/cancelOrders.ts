import type { Action, LookUp } from '@/data/sending';
import { anything } from '@/lib/read';
import { findCancelled, findNoneLeft } from './orders.lookUp';

const PATH = '/futures/api/order/order_cancel_v2';
const BOTH_KINDS = { isConditionOrder: true, isStandardOrder: true };

interface Cancelled {
  readonly id: string;
  readonly contractId: number;
}

const actionOf = (body: object, find: LookUp): Action<unknown> => ({
  key: `${PATH} ${JSON.stringify(body)}`,
  path: PATH,
  body,
  read: anything,
  find,
});

/** Takes back one order of either kind. It may be filled at any moment: nobody waits for a lost answer. */
export const cancellingOf = ({ id, contractId }: Cancelled): Action<unknown> => ({
  ...actionOf({ contractId, orderId: id, ...BOTH_KINDS }, findCancelled({ id, contractId })),
  mayRepeat: true,
});

/** Takes back all orders, of one contract where it is given: also planned ones and targets. */
export const cancellingAll = (contractId?: number): Action<unknown> =>
  actionOf(
    { ...(contractId !== undefined && { contractId }), ...BOTH_KINDS },
    findNoneLeft({ contractId: contractId ?? null }),
  );
