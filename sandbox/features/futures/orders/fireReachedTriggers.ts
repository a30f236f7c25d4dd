/*
 * Goes through an account's waiting triggers, ends those that have expired, and turns those whose
 * price has been reached into orders. Trailing triggers also update their best price during the
 * check, so each pass affects the next one. A trigger that fires is marked as triggered first, and
 * becomes failed if `placeOrder` refuses its order.
 */
import { maxDecimal, minDecimal } from '@/lib/decimal';
import { Refusal } from '../../../http/route';
import { lastPriceOf, markPriceOf } from '../contracts';
import type { FuturesAccount } from '../FuturesAccount';
import type { Position } from '../positions/Position';
import { closableOf } from '../positions/positions';
import { EndReason, endTrigger, isTriggeredAbove } from '../targets/targets';
import { placeOrder } from './placeOrder';
import { type TriggerOrder, TriggerStatus } from './TriggerOrder';

/** Fires planned orders and targets whose price has been reached, and ends expired ones. */
export function fireReachedTriggers(futuresAccount: FuturesAccount) {
  for (const trigger of futuresAccount.waitingTriggers()) {
    // An earlier trigger in this loop may have closed the position, which also cancels its other
    // targets.
    if (trigger.status !== TriggerStatus.waiting) continue;
    // Expiry comes first, so an expired trigger no longer fires even if its price has been
    // reached.
    if (futuresAccount.now() >= trigger.expiresAt) {
      endTrigger(futuresAccount, trigger, TriggerStatus.expired, EndReason.expired);
    } else if (isReached(futuresAccount, trigger)) fire(futuresAccount, trigger);
  }
}

function isReached(futuresAccount: FuturesAccount, order: TriggerOrder): boolean {
  const { contract, kind, triggerPrice, byMark, buys, trail } = order;
  const price = (byMark ? markPriceOf : lastPriceOf)(contract, futuresAccount.now());
  if (trail) {
    // The best price only moves in the trigger's favour: down for a buy, up for a sell.
    trail.best = (buys ? minDecimal : maxDecimal)(trail.best, price);
    // For a sell with a best price of 60,000 and a ratio of 0.01, the distance is 600, so it fires
    // at 59,400 or below.
    const distance = trail.isRatio ? trail.best.times(trail.distance) : trail.distance;
    return buys ? price.gte(trail.best.plus(distance)) : price.lte(trail.best.minus(distance));
  }
  return isTriggeredAbove(kind, buys) ? price.gte(triggerPrice) : price.lte(triggerPrice);
}

function fire(futuresAccount: FuturesAccount, trigger: TriggerOrder) {
  const { orderKind, price, positionId, opens } = trigger;
  const position = futuresAccount.positions.find(({ id }) => id === positionId);
  // Computed before `endTrigger` changes the trigger's state. Without a matching position, the
  // trigger's own volume is used.
  const volume = position ? closedVolume(futuresAccount, position, trigger) : trigger.volume;
  endTrigger(futuresAccount, trigger, TriggerStatus.triggered, EndReason.none);
  try {
    placeOrder(futuresAccount, {
      ...trigger,
      kind: orderKind,
      price,
      volume,
      positionId,
      targets: null,
    });
  } catch (error) {
    // Only refusals count as a failed trigger. Other errors are passed on, so that they don't go
    // unnoticed.
    if (!(error instanceof Refusal)) throw error;
    endTrigger(
      futuresAccount,
      trigger,
      TriggerStatus.failed,
      opens ? EndReason.noMoney : EndReason.noPosition,
    );
  }
}

/**
 * A partial trigger for 30 contracts closes 20 if only 20 are closable. Any other trigger closes
 * all that is closable, whatever its volume.
 */
function closedVolume(
  futuresAccount: FuturesAccount,
  position: Position,
  { isPart, volume }: TriggerOrder,
) {
  const closable = closableOf(futuresAccount, position);
  return isPart ? minDecimal(volume, closable) : closable;
}
