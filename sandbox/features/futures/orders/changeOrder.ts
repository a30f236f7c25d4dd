/*
 * Changes the price and size of open orders, and the trigger price, price, size and kind of
 * planned ones. Both handlers first validate the request against the current state and then apply
 * the change through `changeIfAffordable`, inside `runAndPushChanges`. That helper applies the
 * change for real, measures the reserved margin, and undoes it if the account can't cover it. An
 * open order is edited in place and then matched again, while a planned order is replaced by a
 * changed copy.
 */
import type { Decimal } from '@/lib/decimal';
import { decimalField, integerField, textField } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import type { SignedInCall } from '../../../http/route';
import { availableOf, frozenOf, triggerOrderMargin } from '../account/money';
import { bonusShareOf, isBonusOverdrawn } from '../bonus/bonusMoney';
import { findRequestedContract, lastPriceOf, marginAt } from '../contracts';
import { runAndPushChanges } from '../deviceUpdates';
import { type FuturesAccount, futuresAccountOf } from '../FuturesAccount';
import { checkAttachedTargets } from '../targets/targets';
import { type FuturesOrder, OrderKind, remainingOf } from './FuturesOrder';
import { fillFromOrderBook } from './matchingEngine';
import { checkPositionLimit, closableByOrder } from './placeOrder';
import { checkContractCount, checkPriceRange, priceField } from './readOrder';
import { TriggerKind, type TriggerOrder, TriggerStatus } from './TriggerOrder';

/** Applies a change. Undoes it and throws if it would reserve more margin than is available. */
function changeIfAffordable(
  futuresAccount: FuturesAccount,
  coin: string,
  change: () => void,
  undo: () => void,
) {
  // Both amounts must be read before the change, since the change affects them.
  const [available, before] = [availableOf(futuresAccount, coin), frozenOf(futuresAccount, coin)];
  change();
  // Only the increase has to be covered. With 100 available and 50 reserved, a change to 150
  // passes and one to 151 is refused. A decrease gives a negative difference.
  if (
    frozenOf(futuresAccount, coin).minus(before).lte(available) &&
    !isBonusOverdrawn(futuresAccount)
  )
    return;
  // The undo has to come before the throw, or the refused change would stay in the account.
  undo();
  throw refusals.insufficientMargin();
}

/** Changes price and size of an open order. Expects `{ contractId, orderId, price, volume }`. */
export function changeOrder({ exchange, account, body }: SignedInCall) {
  const futuresAccount = futuresAccountOf(exchange, account);
  const contract = findRequestedContract(exchange, body);
  const id = textField(body, 'orderId');
  const order = futuresAccount.orders.find(
    (candidate) => candidate.id === id && candidate.contract === contract,
  );
  if (!order) throw refusals.noSuchOrder();
  if (!order.isOpen) throw refusals.orderDone();
  const price = priceField(contract, body, 'price');
  const contracts = decimalField(body, 'volume');
  checkContractCount(contract, contracts, { isLimit: true });
  checkPriceRange(price, lastPriceOf(contract, futuresAccount.now()));
  // `volume` is the total size, including what has been filled. An order with 4 contracts filled
  // can shrink to 5, but not to 4.
  if (contracts.lte(order.filled)) throw refusals.lessThanFilled();
  // Negative when the order shrinks, in which case the position limit isn't checked.
  const addedContracts = contracts.minus(order.contracts);
  if (order.opens && addedContracts.gt(0))
    checkPositionLimit(futuresAccount, order, addedContracts);
  if (!order.opens && addedContracts.gt(closableByOrder(futuresAccount, order)))
    throw refusals.nothingToClose();

  // The targets are checked against a copy with the new price, so a refusal here leaves the order
  // untouched.
  checkAttachedTargets(futuresAccount, { ...order, price }, order.targets);

  // Holds exactly the fields that the change overwrites. Any further field assigned below must be
  // added here too, or the undo would miss it.
  const before = { price: order.price, contracts: order.contracts, bonusShare: order.bonusShare };
  // An order without a bonus share keeps null, so a change never brings the bonus into it.
  const bonusShare = order.bonusShare && bonusShareAfter(futuresAccount, order, price, contracts);
  runAndPushChanges(futuresAccount, () => {
    changeIfAffordable(
      futuresAccount,
      contract.quote,
      () => Object.assign(order, { price, contracts, bonusShare }),
      () => Object.assign(order, before),
    );
    order.changedAt = futuresAccount.now();
    // The new price may reach offers that the old one did not, so the order goes through the order
    // book again.
    if (remainingOf(order).gt(0)) fillFromOrderBook(futuresAccount, order);
  });
}

/**
 * Returns the fraction of the margin that the bonus pays after the change. The part of the bonus
 * that this order has reserved so far counts as free.
 */
function bonusShareAfter(
  futuresAccount: FuturesAccount,
  order: FuturesOrder,
  price: Decimal,
  contracts: Decimal,
) {
  const { contract, leverage, bonusShare } = order;
  // Only the unfilled part needs reserved margin: for 10 contracts with 4 filled, this is the
  // margin for 6.
  const margin = marginAt(contract, contracts.minus(order.filled), price, leverage);
  // Clearing the share for a moment keeps this order's own reservation out of the calculation.
  order.bonusShare = null;
  try {
    return bonusShareOf(futuresAccount, contract, leverage, margin);
  } finally {
    // Restores the share even if the calculation throws, so the order never loses it through a
    // failed change.
    order.bonusShare = bonusShare;
  }
}

/**
 * Triggers of other kinds, such as targets, are treated as not found by the handler below.
 */
const PLANNED_KINDS: readonly TriggerKind[] = [TriggerKind.plannedAbove, TriggerKind.plannedBelow];

/**
 * Changes a planned order. Expects `{ contractId, orderId, triggerPrice, price, volume, timeinForce
 * }`, where a `timeinForce` of 2 means market price.
 */
export function changePlannedOrder({ exchange, account, body }: SignedInCall) {
  const futuresAccount = futuresAccountOf(exchange, account);
  const contract = findRequestedContract(exchange, body);
  const id = textField(body, 'orderId');
  const index = futuresAccount.triggers.findIndex(
    (trigger) => trigger.id === id && PLANNED_KINDS.includes(trigger.kind),
  );
  // If nothing was found, the index is -1 and this lookup gives undefined.
  const plannedOrder = futuresAccount.triggers[index];
  if (!plannedOrder) throw refusals.noSuchOrder();
  if (plannedOrder.status !== TriggerStatus.waiting) throw refusals.orderDone();
  const triggerPrice = priceField(contract, body, 'triggerPrice');
  const atMarket = integerField(body, 'timeinForce') === 2;
  const price = atMarket ? null : priceField(contract, body, 'price');
  const volume = decimalField(body, 'volume');
  // An opening market order states its volume as a value in the quote coin, so the rules for
  // contract counts don't apply to it.
  if (!atMarket || !plannedOrder.opens)
    checkContractCount(contract, volume, { isLimit: !atMarket });

  const { leverage } = plannedOrder;
  const margin = triggerOrderMargin({ contract, volume, price, leverage });
  // The original object stays unchanged, so that it can be put back if the margin is insufficient.
  // ID, creation time and expiry carry over from it.
  const changed: TriggerOrder = {
    ...plannedOrder,
    triggerPrice,
    price,
    volume,
    changedAt: futuresAccount.now(),
    bonusShare: plannedOrder.bonusShare && bonusShareOf(futuresAccount, contract, leverage, margin),
    kind: triggerKindAt(futuresAccount, triggerPrice, plannedOrder),
    orderKind: orderKindAfter(plannedOrder, atMarket),
  };
  // Swaps one entry for one, so the index stays valid for both the change and its undo.
  const replaceWith = (newOrder: TriggerOrder) => () =>
    void futuresAccount.triggers.splice(index, 1, newOrder);
  runAndPushChanges(futuresAccount, () =>
    changeIfAffordable(
      futuresAccount,
      contract.quote,
      replaceWith(changed),
      replaceWith(plannedOrder),
    ),
  );
}

/**
 * A trigger price equal to the last price counts as above.
 */
const triggerKindAt = (
  futuresAccount: FuturesAccount,
  triggerPrice: Decimal,
  { contract }: TriggerOrder,
) =>
  triggerPrice.gte(lastPriceOf(contract, futuresAccount.now()))
    ? TriggerKind.plannedAbove
    : TriggerKind.plannedBelow;

/**
 * Switching from market to limit needs a kind that has a price. Any other non-market kind is kept.
 */
function orderKindAfter({ orderKind }: TriggerOrder, atMarket: boolean): OrderKind {
  if (atMarket) return OrderKind.market;
  return orderKind === OrderKind.market ? OrderKind.limit : orderKind;
}
