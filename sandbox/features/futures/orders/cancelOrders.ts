/*
 * Cancels futures orders on request, or strips the take profit and stop loss from one of them. A
 * request follows the first path that applies: target removal for a master order, a single
 * cancellation by ID, or a sweep over open orders and waiting triggers. Every path runs inside
 * `runAndPushChanges`. Ordinary orders end through `endOrder`, while triggers end through
 * `endTrigger` with the user as the reason.
 */
import { badParameter, optionalText } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import type { SignedInCall } from '../../../http/route';
import { findRequestedContract } from '../contracts';
import { runAndPushChanges } from '../deviceUpdates';
import { type FuturesAccount, futuresAccountOf } from '../FuturesAccount';
import { EndReason, endTrigger } from '../targets/targets';
import { endOrder } from './matchingEngine';
import { hasValue, idField } from './readOrder';
import { TriggerStatus } from './TriggerOrder';

/**
 * Cancels the order in `orderId`. Without an ID, cancels all orders, or those of `contractId`:
 * ordinary ones if `isStandardOrder` is true, and trigger orders if `isConditionOrder` is true.
 *
 * With `{ masterOrderId, triggerTypes: "2,1" }`, only removes the take profit (2) and the stop loss
 * (1) from an open order.
 */
export function cancelOrders({ exchange, account, body }: SignedInCall) {
  const futuresAccount = futuresAccountOf(exchange, account);
  const masterOrderId = idField(body, 'masterOrderId');
  const id = idField(body, 'orderId');
  runAndPushChanges(futuresAccount, () => {
    // `masterOrderId` takes precedence, so an `orderId` sent along with it is ignored.
    if (masterOrderId)
      return removeTargets(futuresAccount, masterOrderId, optionalText(body, 'triggerTypes') ?? '');
    if (id) return cancelOrder(futuresAccount, id);
    const contract = hasValue(body.contractId) ? findRequestedContract(exchange, body) : null;
    // Without a contract, every order matches. Otherwise contracts are compared by identity, not
    // by ID.
    const matches = (order: { contract: unknown }) => !contract || order.contract === contract;
    if (body.isStandardOrder === true) {
      // `filter` builds a new array, so ending orders inside the loop cannot make it skip any.
      for (const order of futuresAccount.openOrders().filter(matches))
        endOrder(futuresAccount, order);
    }
    if (body.isConditionOrder === true) {
      for (const trigger of futuresAccount.waitingTriggers().filter(matches)) {
        endTrigger(futuresAccount, trigger, TriggerStatus.cancelled, EndReason.byUser);
      }
    }
  });
}

function cancelOrder(futuresAccount: FuturesAccount, id: string) {
  // The ID may belong to an ordinary order or to a trigger, so both lists are searched, including
  // entries that have already ended.
  const order = futuresAccount.orders.find((candidate) => candidate.id === id);
  const trigger = futuresAccount.triggers.find((candidate) => candidate.id === id);
  if (order?.isOpen) return endOrder(futuresAccount, order);
  if (trigger?.status === TriggerStatus.waiting) {
    return endTrigger(futuresAccount, trigger, TriggerStatus.cancelled, EndReason.byUser);
  }
  // A known ID that can no longer be cancelled gets a different refusal from an unknown one.
  throw order || trigger ? refusals.orderDone() : refusals.noSuchOrder();
}

/** Succeeds even if the order carries no such targets. */
function removeTargets(futuresAccount: FuturesAccount, id: string, kinds: string) {
  const order = futuresAccount.orders.find((candidate) => candidate.id === id);
  if (!order) throw refusals.noSuchOrder();
  const removed = kinds.split(',');
  // Each piece must be exactly "1" or "2". "2, 1" is refused because of the space.
  if (!removed.every((kind) => kind === '1' || kind === '2')) throw badParameter('triggerTypes');
  if (!order.targets) return;
  const stopLoss = removed.includes('1') ? null : order.targets.stopLoss;
  const takeProfit = removed.includes('2') ? null : order.targets.takeProfit;
  // Removing "2" keeps the stop loss. Once neither target is left, the whole field becomes null
  // instead of an object with two nulls.
  order.targets = stopLoss || takeProfit ? { ...order.targets, stopLoss, takeProfit } : null;
}
