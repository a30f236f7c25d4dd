/*
 * Ends a desk's orders and triggers at the user's request, or takes targets off an order that
 * stays in place. The request is resolved to one action inside `runAndPushChanges`: a master order
 * ID comes first, then a single order ID, then the two flags that select what a sweep ends. Both
 * sweeps share one contract filter, and both flags may be set in the same request.
 */
import { badParameter, optionalText } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import type { SignedInCall } from '../../../http/route';
import { findRequestedContract } from '../contracts';
import { type Desk, deskOf } from '../Desk';
import { runAndPushChanges } from '../deviceUpdates';
import { EndReason, endTrigger } from '../targets/targets';
import { endOrder } from './matching';
import { isGiven, textOrNumber } from './readOrder';
import { TriggerStatus } from './TriggerOrder';

/**
 * Cancels the order in `orderId`, all orders of a contract, or all orders. With `{ masterOrderId,
 * triggerTypes: "2,1" }`, removes the take profit (2) and the stop loss (1) that an open order
 * carries.
 */
export function cancelOrders({ exchange, account, body }: SignedInCall) {
  const desk = deskOf(exchange, account);
  const master = textOrNumber(body, 'masterOrderId');
  const id = textOrNumber(body, 'orderId');
  runAndPushChanges(desk, () => {
    if (master) return removeTargets(desk, master, optionalText(body, 'triggerTypes') ?? '');
    if (id) return cancelOne(desk, id);
    // An unrecognised contract must not widen the sweep, so `findRequestedContract` is consulted
    // as soon as a contract is given. Null stands for all contracts.
    const contract = isGiven(body.contractId) ? findRequestedContract(exchange, body) : null;
    const isMeant = (one: { contract: unknown }) => !contract || one.contract === contract;
    if (body.isStandardOrder === true) {
      for (const order of desk.openOrders().filter(isMeant)) endOrder(desk, order);
    }
    if (body.isConditionOrder === true) {
      for (const trigger of desk.waitingTriggers().filter(isMeant)) {
        endTrigger(desk, trigger, TriggerStatus.cancelled, EndReason.byUser);
      }
    }
  });
}

function cancelOne(desk: Desk, id: string) {
  const order = desk.orders.find((one) => one.id === id);
  const trigger = desk.triggers.find((one) => one.id === id);
  // `endOrder` silently ignores an order that is not open, so the state is checked here to be able
  // to refuse the request.
  if (order?.isOpen) return endOrder(desk, order);
  if (trigger?.status === TriggerStatus.waiting) {
    return endTrigger(desk, trigger, TriggerStatus.cancelled, EndReason.byUser);
  }
  // Reached when nothing could be cancelled: either the order is already done, or neither list has
  // the ID.
  throw order || trigger ? refusals.orderDone() : refusals.noSuchOrder();
}

/** Succeeds even if the order carries no such targets. */
function removeTargets(desk: Desk, id: string, kinds: string) {
  const order = desk.orders.find((one) => one.id === id);
  if (!order) throw refusals.noSuchOrder();
  const removed = kinds.split(',');
  // The whole list is validated before anything changes, so "2,3" removes nothing.
  if (!removed.every((kind) => kind === '1' || kind === '2')) throw badParameter('triggerTypes');
  if (!order.targets) return;
  const stopLoss = removed.includes('1') ? null : order.targets.stopLoss;
  const takeProfit = removed.includes('2') ? null : order.targets.takeProfit;
  // Later fills hand this order to `attachTargets`, so they see only what remains here. With "1",
  // the take profit stays; with "2,1", the field becomes null.
  order.targets = stopLoss || takeProfit ? { ...order.targets, stopLoss, takeProfit } : null;
}
