import { DAY } from '@/lib/dates';
import { type Decimal, maxDecimal, minDecimal } from '@/lib/decimal';
import { refusals } from '../../../http/refusals';
import { lastPriceOf } from '../contracts';
import { type Desk, newOrderId } from '../Desk';
import {
  type AttachedTargets,
  type FuturesOrder,
  OrderKind,
  type Target,
} from '../orders/FuturesOrder';
import { type Trail, TriggerKind, type TriggerOrder, TriggerStatus } from '../orders/TriggerOrder';
import type { Position } from '../positions/Position';

/** Why a trigger order has ended, as the records number it. */
export const Memo = { byUser: 1, expired: 2, noMoney: 3, noPosition: 4 } as const;

export interface NewTarget extends Target {
  readonly kind: TriggerKind;
  /** Null for all of the position, as large as it will be. */
  readonly contracts: Decimal | null;
  readonly isOfOrder?: boolean;
  readonly trail?: Trail;
}

/** A target for the whole position takes the place of the one before it. */
export function addTarget(desk: Desk, position: Position, target: NewTarget): TriggerOrder {
  const { kind, trigger, byMark, price, contracts, isOfOrder = false, trail = null } = target;
  if (!contracts) {
    const others = targetsOf(desk, position).filter((one) => one.kind === kind && !one.isPart);
    for (const other of others) endTrigger(desk, other, TriggerStatus.cancelled, Memo.byUser);
  }
  const { contract, side, leverage, isCross, isSeparate, id } = position;
  const order: TriggerOrder = {
    id: newOrderId(desk),
    contract,
    kind,
    orderKind: price ? OrderKind.limit : OrderKind.market,
    opens: false,
    buys: side === 'short',
    leverage,
    bonusShare: null,
    isCross,
    isSeparate,
    byMark,
    trigger,
    price,
    volume: contracts ?? position.contracts,
    positionId: id,
    isPart: contracts !== null,
    isOfOrder,
    trail,
    time: desk.now(),
    expiresAt: desk.now() + desk.expireDays * DAY,
    changedAt: desk.now(),
    status: TriggerStatus.waiting,
    memo: 0,
  };
  desk.triggers.push(order);
  return order;
}

export const targetsOf = (desk: Desk, { id }: Position) =>
  desk.waitingTriggers().filter(({ positionId }) => positionId === id);

/** With its first fill, an order hands its targets to the position. */
export function attachTargets(desk: Desk, order: FuturesOrder, position: Position) {
  const { targets } = order;
  if (!targets) return;
  const shared = { contracts: targets.contracts, isOfOrder: targets.contracts !== null };
  if (targets.takeProfit) {
    addTarget(desk, position, { ...targets.takeProfit, ...shared, kind: TriggerKind.takeProfit });
  }
  if (targets.stopLoss) {
    addTarget(desk, position, { ...targets.stopLoss, ...shared, kind: TriggerKind.stopLoss });
  }
  order.targets = null;
}

/** Refuses what the price has reached already: it would fire at once. `buys` is how it closes. */
export function checkSide(kind: TriggerKind, buys: boolean, trigger: Decimal, price: Decimal) {
  const isRight = isAbove(kind, buys) ? trigger.gt(price) : trigger.lt(price);
  if (!isRight) throw refusals.targetOnWrongSide();
}

/** The targets of an opening order, against the price that it will be filled at. */
export function checkAttached(
  desk: Desk,
  { contract, buys, price }: Pick<FuturesOrder, 'contract' | 'buys' | 'price'>,
  targets: AttachedTargets | null,
) {
  const last = lastPriceOf(contract, desk.now());
  // A limit beyond the market is filled at the market's price.
  const entry = (buys ? minDecimal : maxDecimal)(price ?? last, last);
  const { takeProfit, stopLoss } = targets ?? {};
  if (takeProfit) checkSide(TriggerKind.takeProfit, !buys, takeProfit.trigger, entry);
  if (stopLoss) checkSide(TriggerKind.stopLoss, !buys, stopLoss.trigger, entry);
}

export function endTargetsOf(desk: Desk, position: Position) {
  for (const target of targetsOf(desk, position)) {
    endTrigger(desk, target, TriggerStatus.cancelled, Memo.noPosition);
  }
}

export function endTrigger(desk: Desk, order: TriggerOrder, status: TriggerStatus, memo: number) {
  order.status = status;
  order.memo = memo;
  order.changedAt = desk.now();
}

/**
 * Whether it waits for a higher price: a closing sell takes profit above and stops a loss below, a
 * closing buy the other way round.
 */
export function isAbove(kind: TriggerKind, buys: boolean): boolean {
  if (kind === TriggerKind.takeProfit) return !buys;
  if (kind === TriggerKind.stopLoss) return buys;
  return kind === TriggerKind.planAbove;
}
