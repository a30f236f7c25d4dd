/*
 * Edits a desk's open orders and waiting planned orders without letting them reserve margin the
 * user doesn't have. Each handler looks up the order, checks the new values, and passes a change
 * and its undo to `freezing`, which tries the change out on the live state. After a successful
 * change, an open order goes straight to `trade`, while a planned order keeps waiting under its
 * new trigger price. The order of these steps matters: checks that can refuse come before anything
 * is modified.
 */
import type { Decimal } from '@/lib/decimal';
import { decimalField, integerField, textField } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import type { SignedInCall } from '../../../http/route';
import { availableOf, frozenOf, triggerOrderMargin } from '../account/money';
import { bonusShareOf, isBonusOverdrawn } from '../bonus/bonusMoney';
import { findRequestedContract, lastPriceOf, marginAt } from '../contracts';
import { type Desk, deskOf } from '../Desk';
import { runAndPushChanges } from '../deviceUpdates';
import { checkAttached } from '../targets/targets';
import { type FuturesOrder, OrderKind, remainingOf } from './FuturesOrder';
import { trade } from './matching';
import { checkPositionLimit, closableFor } from './placing';
import { checkBand, checkContractCount, priceField } from './readOrder';
import { TriggerKind, type TriggerOrder, TriggerStatus } from './TriggerOrder';

/** Applies a change. Undoes it and throws if it would reserve more margin than is available. */
function freezing(desk: Desk, coin: string, change: () => void, undo: () => void) {
  // Taken before `change` runs, because afterwards neither the old reservation nor the old
  // available amount could be read.
  const [available, before] = [availableOf(desk, coin), frozenOf(desk, coin)];
  change();
  // If 200 was reserved and 30 is available, the new total may be at most 230. The bonus is
  // checked separately, as the part it pays must not exceed it either.
  if (frozenOf(desk, coin).minus(before).lte(available) && !isBonusOverdrawn(desk)) return;
  undo();
  throw refusals.insufficientMargin();
}

/** Changes price and size of an open order. Expects `{ contractId, orderId, price, volume }`. */
export function changeOrder({ exchange, account, body }: SignedInCall) {
  const desk = deskOf(exchange, account);
  const contract = findRequestedContract(exchange, body);
  const id = textField(body, 'orderId');
  // The contract must match too, so an ID sent with the wrong contract is reported as unknown.
  const order = desk.orders.find((one) => one.id === id && one.contract === contract);
  if (!order) throw refusals.noSuchOrder();
  if (!order.isOpen) throw refusals.orderDone();
  const price = priceField(contract, body, 'price');
  const contracts = decimalField(body, 'volume');
  checkContractCount(contract, contracts, true);
  checkBand(price, lastPriceOf(contract, desk.now()));
  // Equality is refused as well, since an open order must have something left to fill.
  if (contracts.lte(order.filled)) throw refusals.lessThanFilled();
  // The change in size: going from 10 to 15 contracts gives 5, and from 10 to 6 gives -4.
  const more = contracts.minus(order.contracts);
  if (order.opens && more.gt(0)) checkPositionLimit(desk, order, more);
  // A closing order may grow only by what is still closable, so that it can't close more than the
  // positions hold.
  if (!order.opens && more.gt(closableFor(desk, order))) throw refusals.nothingToClose();

  checkAttached(desk, { ...order, price }, order.targets);

  // `freezing` writes these values back if the change is refused, so they must cover all fields
  // that the change assigns.
  const before = { price: order.price, contracts: order.contracts, bonusShare: order.bonusShare };
  // Worked out before the change is applied, while the order still has its old price and size.
  const bonusShare = order.bonusShare && shareAfter(desk, order, price, contracts);
  runAndPushChanges(desk, () => {
    freezing(
      desk,
      contract.quote,
      () => Object.assign(order, { price, contracts, bonusShare }),
      () => Object.assign(order, before),
    );
    order.changedAt = desk.now();
    // `trade` fills what the new price allows and then ends the order or updates its entry in
    // `contract.waiting`. A post-only order is ended without a fill if its new price meets any
    // offer.
    if (remainingOf(order).gt(0)) trade(desk, order);
  });
}

/**
 * Returns the fraction of the margin that the bonus pays after the change. The part of the bonus
 * that this order has reserved so far counts as free.
 */
function shareAfter(desk: Desk, order: FuturesOrder, price: Decimal, contracts: Decimal) {
  const { contract, leverage, bonusShare } = order;
  // Margin for filled contracts belongs to the position by now, so only the rest counts.
  const margin = marginAt(contract, contracts.minus(order.filled), price, leverage);
  // With the share set, the bonus reserved by this order would count as used, and the order could
  // be denied bonus money that it already holds.
  order.bonusShare = null;
  try {
    // The `finally` block puts the old share back before the caller receives the result, so the
    // order is changed only later, inside `freezing`.
    return bonusShareOf(desk, contract, leverage, margin);
  } finally {
    order.bonusShare = bonusShare;
  }
}

const PLANNED: readonly TriggerKind[] = [TriggerKind.planAbove, TriggerKind.planBelow];

/**
 * Changes a trigger order. Expects `{ contractId, orderId, triggerPrice, price, volume, timeinForce
 * }`, where a `timeinForce` of 2 means market price.
 */
export function changeTriggerOrder({ exchange, account, body }: SignedInCall) {
  const desk = deskOf(exchange, account);
  const contract = findRequestedContract(exchange, body);
  const id = textField(body, 'orderId');
  // The index is kept, not just the trigger, because the entry in the list is replaced later.
  const index = desk.triggers.findIndex((one) => one.id === id && PLANNED.includes(one.kind));
  const plan = desk.triggers[index];
  if (!plan) throw refusals.noSuchOrder();
  if (plan.status !== TriggerStatus.waiting) throw refusals.orderDone();
  const trigger = priceField(contract, body, 'triggerPrice');
  const atMarket = integerField(body, 'timeinForce') === 2;
  const price = atMarket ? null : priceField(contract, body, 'price');
  const volume = decimalField(body, 'volume');
  // Skipped only for opening orders at market price, whose volume is an amount of the quote coin.
  // A closing order at market price still counts contracts.
  if (!atMarket || !plan.opens) checkContractCount(contract, volume, !atMarket);

  const { leverage } = plan;
  const margin = triggerOrderMargin({ contract, volume, price, leverage });
  // Builds a new object and leaves `plan` as it was, which makes the undo a matter of putting
  // `plan` back.
  const changed: TriggerOrder = {
    ...plan,
    trigger,
    price,
    volume,
    changedAt: desk.now(),
    bonusShare: plan.bonusShare && bonusShareOf(desk, contract, leverage, margin),
    kind: kindAt(desk, trigger, plan),
    orderKind: kindOfOrder(plan, atMarket),
  };
  // Returns a function instead of acting at once, so that `freezing` decides whether and when each
  // version is put in the list.
  const put = (one: TriggerOrder) => () => void desk.triggers.splice(index, 1, one);
  runAndPushChanges(desk, () => freezing(desk, contract.quote, put(changed), put(plan)));
}

/**
 * The direction is derived again from the current price. With a last price of 60,000, a trigger
 * price of 61,000 waits for a rise and 59,000 for a fall.
 */
const kindAt = (desk: Desk, trigger: Decimal, { contract }: TriggerOrder) =>
  trigger.gte(lastPriceOf(contract, desk.now())) ? TriggerKind.planAbove : TriggerKind.planBelow;

/**
 * A limit order can't keep the market kind, so that becomes a plain limit. Other kinds survive a
 * change of price.
 */
function kindOfOrder({ orderKind }: TriggerOrder, atMarket: boolean): OrderKind {
  if (atMarket) return OrderKind.market;
  return orderKind === OrderKind.market ? OrderKind.limit : orderKind;
}
