import type { Decimal } from '@/lib/decimal';
import { decimalField, integerField, textField } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import type { SignedInCall } from '../../../http/route';
import { availableOf, frozenOf, marginOfPlan } from '../account/money';
import { bonusShareOf, isBonusOverdrawn } from '../bonus/bonusMoney';
import { contractIn, lastPriceOf, marginAt } from '../contracts';
import { type Desk, deskOf } from '../Desk';
import { checkAttached } from '../targets/targets';
import { withNews } from '../telling';
import { type FuturesOrder, OrderKind, remainingOf } from './FuturesOrder';
import { trade } from './matching';
import { checkRoom, closableFor } from './placing';
import { checkBand, checkContracts, priceField } from './readOrder';
import { TriggerKind, type TriggerOrder, TriggerStatus } from './TriggerOrder';

/** Makes a change, unless it would freeze more than there is: then nothing is changed. */
function freezing(desk: Desk, coin: string, change: () => void, undo: () => void) {
  const [available, before] = [availableOf(desk, coin), frozenOf(desk, coin)];
  change();
  if (frozenOf(desk, coin).minus(before).lte(available) && !isBonusOverdrawn(desk)) return;
  undo();
  throw refusals.insufficientMargin();
}

/** `{ contractId, orderId, price, volume }`: another price and size for an order that waits. */
export function changeOrder({ exchange, account, body }: SignedInCall) {
  const desk = deskOf(exchange, account);
  const contract = contractIn(exchange, body);
  const id = textField(body, 'orderId');
  const order = desk.orders.find((one) => one.id === id && one.contract === contract);
  if (!order) throw refusals.noSuchOrder();
  if (!order.isOpen) throw refusals.orderDone();
  const price = priceField(contract, body, 'price');
  const contracts = decimalField(body, 'volume');
  checkContracts(contract, contracts, true);
  checkBand(price, lastPriceOf(contract, desk.now()));
  if (contracts.lte(order.filled)) throw refusals.lessThanFilled();
  const more = contracts.minus(order.contracts);
  if (order.opens && more.gt(0)) checkRoom(desk, order, more);
  if (!order.opens && more.gt(closableFor(desk, order))) throw refusals.nothingToClose();

  checkAttached(desk, { ...order, price }, order.targets);

  const before = { price: order.price, contracts: order.contracts, bonusShare: order.bonusShare };
  const bonusShare = order.bonusShare && shareAfter(desk, order, price, contracts);
  withNews(desk, () => {
    freezing(
      desk,
      contract.quote,
      () => Object.assign(order, { price, contracts, bonusShare }),
      () => Object.assign(order, before),
    );
    order.changedAt = desk.now();
    if (remainingOf(order).gt(0)) trade(desk, order);
  });
}

/** A bonus pays for another size what it can, with what the order has held of it until now. */
function shareAfter(desk: Desk, order: FuturesOrder, price: Decimal, contracts: Decimal) {
  const { contract, leverage, bonusShare } = order;
  const margin = marginAt(contract, contracts.minus(order.filled), price, leverage);
  order.bonusShare = null;
  try {
    return bonusShareOf(desk, contract, leverage, margin);
  } finally {
    order.bonusShare = bonusShare;
  }
}

const PLANNED: readonly TriggerKind[] = [TriggerKind.planAbove, TriggerKind.planBelow];

/** `{ contractId, orderId, triggerPrice, price, volume, timeinForce }`: 2 for the market's price. */
export function changePlan({ exchange, account, body }: SignedInCall) {
  const desk = deskOf(exchange, account);
  const contract = contractIn(exchange, body);
  const id = textField(body, 'orderId');
  const index = desk.triggers.findIndex((one) => one.id === id && PLANNED.includes(one.kind));
  const plan = desk.triggers[index];
  if (!plan) throw refusals.noSuchOrder();
  if (plan.status !== TriggerStatus.waiting) throw refusals.orderDone();
  const trigger = priceField(contract, body, 'triggerPrice');
  const atMarket = integerField(body, 'timeinForce') === 2;
  const price = atMarket ? null : priceField(contract, body, 'price');
  const volume = decimalField(body, 'volume');
  if (!atMarket || !plan.opens) checkContracts(contract, volume, !atMarket);

  const { leverage } = plan;
  const margin = marginOfPlan({ contract, volume, price, leverage });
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
  const put = (one: TriggerOrder) => () => void desk.triggers.splice(index, 1, one);
  withNews(desk, () => freezing(desk, contract.quote, put(changed), put(plan)));
}

const kindAt = (desk: Desk, trigger: Decimal, { contract }: TriggerOrder) =>
  trigger.gte(lastPriceOf(contract, desk.now())) ? TriggerKind.planAbove : TriggerKind.planBelow;

function kindOfOrder({ orderKind }: TriggerOrder, atMarket: boolean): OrderKind {
  if (atMarket) return OrderKind.market;
  return orderKind === OrderKind.market ? OrderKind.limit : orderKind;
}
