import { maxDecimal, minDecimal } from '@/lib/decimal';
import { Refusal } from '../../../http/route';
import { lastPriceOf, markPriceOf } from '../contracts';
import type { Desk } from '../Desk';
import type { Position } from '../positions/Position';
import { closableOf } from '../positions/positions';
import { EndReason, endTrigger, isTriggeredAbove } from '../targets/targets';
import { place } from './placing';
import { type TriggerOrder, TriggerStatus } from './TriggerOrder';

/** Fires trigger orders and targets whose price has been reached, and ends expired ones. */
export function fireReachedTriggers(desk: Desk) {
  for (const trigger of desk.waitingTriggers()) {
    // An earlier trigger in this loop may have closed the position, which also cancels its other
    // targets.
    if (trigger.status !== TriggerStatus.waiting) continue;
    if (desk.now() >= trigger.expiresAt) {
      endTrigger(desk, trigger, TriggerStatus.expired, EndReason.expired);
    } else if (isReached(desk, trigger)) fire(desk, trigger);
  }
}

function isReached(desk: Desk, order: TriggerOrder): boolean {
  const { contract, kind, trigger, byMark, buys, trail } = order;
  const price = (byMark ? markPriceOf : lastPriceOf)(contract, desk.now());
  if (trail) {
    trail.best = (buys ? minDecimal : maxDecimal)(trail.best, price);
    const distance = trail.isRatio ? trail.best.times(trail.distance) : trail.distance;
    return buys ? price.gte(trail.best.plus(distance)) : price.lte(trail.best.minus(distance));
  }
  return isTriggeredAbove(kind, buys) ? price.gte(trigger) : price.lte(trigger);
}

function fire(desk: Desk, trigger: TriggerOrder) {
  const { orderKind, price, positionId, opens } = trigger;
  const position = desk.positions.find(({ id }) => id === positionId);
  const volume = position ? closedVolume(desk, position, trigger) : trigger.volume;
  endTrigger(desk, trigger, TriggerStatus.fired, 0);
  try {
    place(desk, { ...trigger, kind: orderKind, price, volume, positionId, targets: null });
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    endTrigger(
      desk,
      trigger,
      TriggerStatus.failed,
      opens ? EndReason.noMoney : EndReason.noPosition,
    );
  }
}

function closedVolume(desk: Desk, position: Position, { isPart, volume }: TriggerOrder) {
  const closable = closableOf(desk, position);
  return isPart ? minDecimal(volume, closable) : closable;
}
