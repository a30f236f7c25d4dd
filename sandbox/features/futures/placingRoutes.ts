import type { Decimal } from '@/lib/decimal';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { DAY } from '../../markets/PricePath';
import { bonusPart } from './bonusMoney';
import { lastPriceOf, marginAt } from './contracts';
import { type Desk, deskOf, newOrderId } from './Desk';
import { availableOf } from './money';
import type { OrderEntry } from './newOrder';
import { place } from './placing';
import { readOrder } from './readOrder';
import { TriggerKind, type TriggerOrder, TriggerStatus } from './TriggerOrder';
import { withNews } from './telling';

export function createOrder({ exchange, account, body }: SignedInCall) {
  const desk = deskOf(exchange, account);
  if (!desk.isOpened) throw refusals.futuresNotOpened();
  const planned = readOrder(desk, body);
  const { id } = withNews(desk, () =>
    planned.trigger ? plan(desk, planned.entry, planned.trigger) : place(desk, planned.entry),
  );
  return { orderId: id };
}

/** Keeps an order until the last price has reached its trigger. */
export function plan(desk: Desk, entry: OrderEntry, trigger: Decimal): TriggerOrder {
  const { contract, opens, price, volume, leverage, kind: orderKind } = entry;
  let bonusShare: Decimal | null = null;
  if (opens) {
    const margin = price ? marginAt(contract, volume, price, leverage) : volume.div(leverage);
    const byBonus = entry.usesBonus ? bonusPart(desk, contract, leverage, margin) : null;
    const isShort = entry.usesBonus && byBonus === null;
    if (isShort || margin.minus(byBonus ?? 0).gt(availableOf(desk, contract.quote))) {
      throw refusals.insufficientMargin();
    }
    bonusShare = byBonus?.gt(0) ? byBonus.div(margin) : null;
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
