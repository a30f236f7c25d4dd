import { marginModeCode } from '@/data/futures/account';
import { OrderTypeCode, TriggerKind } from '@/data/futures/orders';
import { leverageAfter } from '@/lib/assistant';
import type { Decimal } from '@/lib/decimal';
import type { Side } from '@/lib/futures';
import { toNumericId } from '@/lib/read';
import type { MatchedPosition, StepValues } from './outgoing';
import { STEPS } from './steps';

export interface SendableStep {
  readonly held: MatchedPosition;
  readonly outgoing: StepValues;
}

type Levels = Readonly<Record<Side, number>>;

/** Leverage of both sides, by contract id. */
export type LeverageByContract = ReadonlyMap<number, Levels>;

const isMerged = ({ open }: MatchedPosition) => open.mergeSplitMode === 'merged';
const modeCode = ({ open }: MatchedPosition) => marginModeCode(open.positionType);
const orderSide = ({ side }: MatchedPosition, opens: boolean) =>
  (side === 'long') === opens ? 'BUY' : 'SELL';
const textOf = (price: Decimal | null) => price?.toString();

interface Context {
  /** Everything that the plan sends for the same position. */
  readonly others: readonly StepValues[];
  /** Leverage of each contract after the plan has changed it. */
  readonly levels: LeverageByContract;
}

const setsTargets = (others: readonly StepValues[]) =>
  others.some(
    (one) =>
      one.kind === 'setStopLoss' ||
      (one.kind === 'addPosition' && Boolean(one.takeProfit || one.stopLoss)),
  );

/** Returns the exchange's operation for a step. Some operations expect numbers, others strings. */
function operation({ held, outgoing }: SendableStep, { others, levels }: Context): object | null {
  const { contract, open } = held;
  const contractId = contract.record.id;
  const positionId = isMerged(held) ? null : toNumericId(open.id);
  // The present leverage, even if the plan lowers it: the exchange does that first, and then uses
  // the new one.
  const leverage = open.leverageLevel;
  switch (outgoing.kind) {
    case 'reduceLeverage': {
      const own = leverageOfStep(held, outgoing.to, levels);
      if (!own) return null;
      return {
        levelEdit: {
          contractId,
          nowLevel: String(own.long),
          sellLeverage: String(own.short),
          ...(positionId && { positionId: String(positionId) }),
        },
      };
    }
    case 'reducePosition':
      return {
        orderCreate: {
          contractId: String(contractId),
          volume: outgoing.contracts.toString(),
          positionType: String(modeCode(held)),
          open: 'CLOSE',
          side: orderSide(held, false),
          price: '0',
          type: String(OrderTypeCode.market),
          isConditionOrder: 'false',
          leverageLevel: String(leverage),
          ...(positionId && { positionId: String(positionId) }),
          orderUnit: '2',
          isOto: String(setsTargets(others)),
          isCheckLiq: '1',
        },
      };
    case 'addPosition': {
      const { contracts, price, takeProfit, stopLoss } = outgoing;
      const hasTargets = Boolean(takeProfit || stopLoss);
      return {
        orderCreate: {
          contractId,
          volume: contracts.toNumber(),
          positionType: modeCode(held),
          open: 'OPEN',
          side: orderSide(held, true),
          type: OrderTypeCode.goodTillCancelled,
          isConditionOrder: false,
          leverageLevel: leverage,
          ...(positionId && { positionId }),
          orderUnit: 2,
          price: price.toString(),
          isOto: hasTargets,
          // Limits take profit and stop loss to the added contracts, so that those of the position
          // stay.
          ...(hasTargets && { isBatch: 1, tpslVolume: contracts.toNumber() }),
          ...(takeProfit && {
            takerProfitTrigger: textOf(takeProfit),
            takerProfitPrice: 0,
            takerProfitType: 2,
          }),
          ...(stopLoss && {
            stopLossTrigger: textOf(stopLoss),
            stopLossPrice: 0,
            stopLossType: 2,
          }),
        },
      };
    }
    case 'setStopLoss': {
      const price = outgoing.price.toString();
      const target = {
        triggerType: TriggerKind.stopLoss,
        triggerPrice: price,
        volume: outgoing.contracts.toNumber(),
        // The exchange expects a limit order here.
        price,
        type: OrderTypeCode.goodTillCancelled,
        tagPriceTrigger: 0,
      };
      return {
        conditionCreate: {
          contractId,
          positionType: modeCode(held),
          side: orderSide(held, false),
          leverageLevel: leverage,
          ...(positionId && { positionId }),
          type: OrderTypeCode.goodTillCancelled,
          orderUnit: 2,
          orderList: [target],
        },
      };
    }
  }
}

/** Returns the leverage of each contract after all steps of the plan. */
export function leverageAfterSteps(
  steps: readonly SendableStep[],
  now: LeverageByContract,
): LeverageByContract {
  const after = new Map(now);
  for (const { held, outgoing } of steps) {
    const { id } = held.contract.record;
    const levels = after.get(id);
    if (outgoing.kind === 'reduceLeverage' && levels) {
      after.set(id, leverageAfter(levels, held.side, outgoing.to));
    }
  }
  return after;
}

/**
 * Returns the leverage that a single step sets. Separate positions each have their own, even on the
 * same side.
 */
export function leverageOfStep(held: MatchedPosition, target: number, after: LeverageByContract) {
  const levels = after.get(held.contract.record.id);
  return levels && leverageAfter(levels, held.side, target);
}

const groupBy = <Item, Key>(items: readonly Item[], keyOf: (item: Item) => Key) => {
  const groups = new Map<Key, Item[]>();
  for (const item of items) groups.set(keyOf(item), [...(groups.get(keyOf(item)) ?? []), item]);
  return [...groups];
};

/**
 * Returns the body for `ai_rebalance_execute`: contracts, their positions, and the steps for each
 * position.
 */
export function rebalancingBody(steps: readonly SendableStep[], now: LeverageByContract) {
  const after = leverageAfterSteps(steps, now);
  const positionEntry = (id: string, own: readonly SendableStep[]) => {
    const others = own.map(({ outgoing }) => outgoing);
    const needsId = own.some(
      ({ held, outgoing }) => !isMerged(held) || outgoing.kind === 'setStopLoss',
    );
    const sent = own.map((step) => ({
      dimension: STEPS[step.outgoing.kind].dimension,
      ...operation(step, { others, levels: after }),
    }));
    return { ...(needsId && { positionId: toNumericId(id) }), steps: sent };
  };
  return {
    contracts: groupBy(steps, ({ held }) => held.contract.record.id).map(([contractId, own]) => ({
      contractId,
      positions: groupBy(own, ({ held }) => held.open.id).map(([id, steps]) =>
        positionEntry(id, steps),
      ),
    })),
  };
}
