import { DAY } from '@/lib/dates';
import { type Decimal, maxDecimal, minDecimal } from '@/lib/decimal';
import { refusals } from '../../../http/refusals';
import { lastPriceOf } from '../contracts';
import { type FuturesAccount, newOrderId } from '../FuturesAccount';
import {
  type AttachedTargets,
  type FuturesOrder,
  OrderKind,
  type Target,
} from '../orders/FuturesOrder';
import {
  type TrailingStop,
  TriggerKind,
  type TriggerOrder,
  TriggerStatus,
} from '../orders/TriggerOrder';
import type { Position } from '../positions/Position';

/**
 * Reason why a planned order or target has ended, as a code in the records. `none` if it hasn't
 * ended, or has fired.
 */
export const EndReason = { none: 0, byUser: 1, expired: 2, noMoney: 3, noPosition: 4 } as const;

export interface NewTarget extends Target {
  readonly kind: TriggerKind;
  /** Null for the whole position, even if it grows later. */
  readonly contracts: Decimal | null;
  readonly isOfOrder?: boolean;
  readonly trail?: TrailingStop;
}

/** A target for the whole position replaces the earlier one of the same kind. */
export function addTarget(
  futuresAccount: FuturesAccount,
  position: Position,
  target: NewTarget,
): TriggerOrder {
  const { kind, triggerPrice, byMark, price, contracts, isOfOrder = false, trail = null } = target;
  if (!contracts) {
    const others = targetsOf(futuresAccount, position).filter(
      (existing) => existing.kind === kind && !existing.isPart,
    );
    for (const other of others)
      endTrigger(futuresAccount, other, TriggerStatus.cancelled, EndReason.byUser);
  }
  const { contract, side, leverage, isCross, isSeparate, id } = position;
  const order: TriggerOrder = {
    id: newOrderId(futuresAccount),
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
    triggerPrice,
    price,
    volume: contracts ?? position.contracts,
    positionId: id,
    isPart: contracts !== null,
    isOfOrder,
    trail,
    time: futuresAccount.now(),
    expiresAt: futuresAccount.now() + futuresAccount.expireDays * DAY,
    changedAt: futuresAccount.now(),
    status: TriggerStatus.waiting,
    endReason: EndReason.none,
  };
  futuresAccount.triggers.push(order);
  return order;
}

export const targetsOf = (futuresAccount: FuturesAccount, { id }: Position) =>
  futuresAccount.waitingTriggers().filter(({ positionId }) => positionId === id);

/** Moves the targets of an order to its position, at the first fill of the order. */
export function attachTargets(
  futuresAccount: FuturesAccount,
  order: FuturesOrder,
  position: Position,
) {
  const { targets } = order;
  if (!targets) return;
  const shared = { contracts: targets.contracts, isOfOrder: targets.contracts !== null };
  if (targets.takeProfit) {
    addTarget(futuresAccount, position, {
      ...targets.takeProfit,
      ...shared,
      kind: TriggerKind.takeProfit,
    });
  }
  if (targets.stopLoss) {
    addTarget(futuresAccount, position, {
      ...targets.stopLoss,
      ...shared,
      kind: TriggerKind.stopLoss,
    });
  }
  order.targets = null;
}

/**
 * Throws if the price has already passed the trigger, which would fire immediately. `buys` is the
 * direction of the closing order.
 */
export function checkTriggerSide(
  kind: TriggerKind,
  buys: boolean,
  triggerPrice: Decimal,
  price: Decimal,
) {
  const isOnRightSide = isTriggeredAbove(kind, buys)
    ? triggerPrice.gt(price)
    : triggerPrice.lt(price);
  if (!isOnRightSide) throw refusals.targetOnWrongSide();
}

/** Checks the targets of an opening order against the price at which it will be filled. */
export function checkAttachedTargets(
  futuresAccount: FuturesAccount,
  { contract, buys, price }: Pick<FuturesOrder, 'contract' | 'buys' | 'price'>,
  targets: AttachedTargets | null,
) {
  const last = lastPriceOf(contract, futuresAccount.now());
  // A limit order beyond the market price is filled at the market price.
  const entry = (buys ? minDecimal : maxDecimal)(price ?? last, last);
  const { takeProfit, stopLoss } = targets ?? {};
  if (takeProfit) checkTriggerSide(TriggerKind.takeProfit, !buys, takeProfit.triggerPrice, entry);
  if (stopLoss) checkTriggerSide(TriggerKind.stopLoss, !buys, stopLoss.triggerPrice, entry);
}

export function endTargetsOf(futuresAccount: FuturesAccount, position: Position) {
  for (const target of targetsOf(futuresAccount, position)) {
    endTrigger(futuresAccount, target, TriggerStatus.cancelled, EndReason.noPosition);
  }
}

export function endTrigger(
  futuresAccount: FuturesAccount,
  order: TriggerOrder,
  status: TriggerStatus,
  endReason: number,
) {
  order.status = status;
  order.endReason = endReason;
  order.changedAt = futuresAccount.now();
}

/**
 * Returns whether the trigger waits for a higher price. A closing sell order takes profit above the
 * current price and stops losses below it; a closing buy order does the opposite.
 */
export function isTriggeredAbove(kind: TriggerKind, buys: boolean): boolean {
  if (kind === TriggerKind.takeProfit) return !buys;
  if (kind === TriggerKind.stopLoss) return buys;
  return kind === TriggerKind.plannedAbove;
}
