/*
 * Turns a request for a new futures order into either an immediate order or a planned one,
 * depending on whether it has a trigger price. `readOrder` parses the request before any state
 * changes, and the order is then created inside `runAndPushChanges`. A planned order is only
 * stored in the account's triggers, after a check that an opening order can be paid for.
 */
import { DAY } from '@/lib/dates';
import type { Decimal } from '@/lib/decimal';
import { refusals } from '../../../http/refusals';
import type { SignedInCall } from '../../../http/route';
import { ZERO } from '../../../ledger/sumOf';
import { availableOf, triggerOrderMargin } from '../account/money';
import { bonusShareOf } from '../bonus/bonusMoney';
import { lastPriceOf, partOf } from '../contracts';
import { runAndPushChanges } from '../deviceUpdates';
import { type FuturesAccount, futuresAccountOf, newOrderId } from '../FuturesAccount';
import { EndReason } from '../targets/targets';
import type { OrderEntry } from './addOrder';
import { placeOrder } from './placeOrder';
import { readOrder } from './readOrder';
import { TriggerKind, type TriggerOrder, TriggerStatus } from './TriggerOrder';

export function createOrder({ exchange, account, body }: SignedInCall) {
  const futuresAccount = futuresAccountOf(exchange, account);
  // Checked first, so an account without futures gets this refusal whatever the request contains.
  if (!futuresAccount.isOpened) throw refusals.futuresNotOpened();
  const request = readOrder(futuresAccount, body);
  const { id } = runAndPushChanges(futuresAccount, () =>
    request.triggerPrice
      ? placePlannedOrder(futuresAccount, request.entry, request.triggerPrice)
      : placeOrder(futuresAccount, request.entry),
  );
  // For a planned order, this is the ID of the trigger.
  return { orderId: id };
}

/** Creates a planned order, which waits until the last price reaches the trigger price. */
export function placePlannedOrder(
  futuresAccount: FuturesAccount,
  entry: OrderEntry,
  triggerPrice: Decimal,
): TriggerOrder {
  const { contract, opens, leverage, kind: orderKind } = entry;
  let bonusShare: Decimal | null = null;
  // Closing orders skip the margin check and carry no bonus share.
  if (opens) {
    const margin = triggerOrderMargin(entry);
    bonusShare = entry.usesBonus ? bonusShareOf(futuresAccount, contract, leverage, margin) : null;
    // The user's own money has to cover only the rest: with a margin of 100 and a share of 0.25,
    // that is 75.
    const byBonus = partOf(margin, bonusShare ?? ZERO);
    if (margin.minus(byBonus).gt(availableOf(futuresAccount, contract.quote))) {
      throw refusals.insufficientMargin();
    }
  }
  const now = futuresAccount.now();
  const isAbove = triggerPrice.gte(lastPriceOf(contract, now));
  // The entry is spread first so that `kind` can be overwritten: it holds the order kind there,
  // but the trigger kind here. The order kind moves to `orderKind`.
  const order: TriggerOrder = {
    ...entry,
    bonusShare,
    id: newOrderId(futuresAccount),
    kind: isAbove ? TriggerKind.plannedAbove : TriggerKind.plannedBelow,
    orderKind,
    triggerPrice,
    byMark: false,
    isPart: false,
    isOfOrder: false,
    trail: null,
    time: now,
    changedAt: now,
    expiresAt: now + futuresAccount.expireDays * DAY,
    status: TriggerStatus.waiting,
    endReason: EndReason.none,
  };
  futuresAccount.triggers.push(order);
  return order;
}
