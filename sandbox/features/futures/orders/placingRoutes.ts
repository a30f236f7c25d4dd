import { DAY } from '@/lib/dates';
import type { Decimal } from '@/lib/decimal';
import { refusals } from '../../../http/refusals';
import type { SignedInCall } from '../../../http/route';
import { ZERO } from '../../../ledger/sumOf';
import { availableOf, triggerOrderMargin } from '../account/money';
import { bonusShareOf } from '../bonus/bonusMoney';
import { lastPriceOf, partOf } from '../contracts';
import { type Desk, deskOf, newOrderId } from '../Desk';
import { runAndPushChanges } from '../deviceUpdates';
import type { OrderEntry } from './newOrder';
import { place } from './placing';
import { readOrder } from './readOrder';
import { TriggerKind, type TriggerOrder, TriggerStatus } from './TriggerOrder';

export function createOrder({ exchange, account, body }: SignedInCall) {
  const desk = deskOf(exchange, account);
  if (!desk.isOpened) throw refusals.futuresNotOpened();
  const planned = readOrder(desk, body);
  const { id } = runAndPushChanges(desk, () =>
    planned.trigger
      ? placeTriggerOrder(desk, planned.entry, planned.trigger)
      : place(desk, planned.entry),
  );
  return { orderId: id };
}

/** Creates a trigger order, which waits until the last price reaches the trigger price. */
export function placeTriggerOrder(desk: Desk, entry: OrderEntry, trigger: Decimal): TriggerOrder {
  const { contract, opens, leverage, kind: orderKind } = entry;
  let bonusShare: Decimal | null = null;
  if (opens) {
    const margin = triggerOrderMargin(entry);
    bonusShare = entry.usesBonus ? bonusShareOf(desk, contract, leverage, margin) : null;
    const byBonus = partOf(margin, bonusShare ?? ZERO);
    if (margin.minus(byBonus).gt(availableOf(desk, contract.quote))) {
      throw refusals.insufficientMargin();
    }
  }
  const now = desk.now();
  const isAbove = trigger.gte(lastPriceOf(contract, now));
  const order: TriggerOrder = {
    ...entry,
    bonusShare,
    id: newOrderId(desk),
    kind: isAbove ? TriggerKind.planAbove : TriggerKind.planBelow,
    orderKind,
    trigger,
    byMark: false,
    isPart: false,
    isOfOrder: false,
    trail: null,
    time: now,
    changedAt: now,
    expiresAt: now + desk.expireDays * DAY,
    status: TriggerStatus.waiting,
    memo: 0,
  };
  desk.triggers.push(order);
  return order;
}
