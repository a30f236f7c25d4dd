/*
 * Builds the request body that carries a rebalancing plan to the exchange, nested as contract,
 * position, step. rebalancingBody first runs leverageAfterSteps over the whole plan, then groups
 * the steps twice and hands each one to toOperation. That function needs more than its own step:
 * the final leverage of the contract for leverage edits, and the values of all steps on the same
 * position for the target flag of a reducing order. The input steps and the leverage map passed in
 * are only read.
 */
import { marginModeCode } from '@/data/futures/account';
import { OrderTypeCode, TriggerKind } from '@/data/futures/orders';
import { changeLeverageOfSide } from '@/lib/assistant';
import type { Decimal } from '@/lib/decimal';
import type { Side } from '@/lib/futures';
import { toNumericId } from '@/lib/read';
import type { MatchedPosition, StepValues } from './prepareStep';
import { STEPS } from './steps';

/**
 * Several steps may share one position. They are brought together again by the contract and
 * position IDs in `matched`, while `values.kind` decides which operation is sent.
 */
export interface SendableStep {
  readonly matched: MatchedPosition;
  readonly values: StepValues;
}

/**
 * Both sides are kept together because a leverage edit sends the long and the short value, even
 * when the step changes only one of them.
 */
type LeverageBySide = Readonly<Record<Side, number>>;

/** Leverage of both sides, by contract ID. */
export type LeverageByContract = ReadonlyMap<number, LeverageBySide>;

const isMerged = ({ position }: MatchedPosition) => position.mergeSplitMode === 'merged';
const modeCode = ({ position }: MatchedPosition) => marginModeCode(position.positionType);
/**
 * Closing a position means trading against it. A long opens with BUY and closes with SELL; for a
 * short, closing compares false with false, which gives BUY.
 */
const orderSide = ({ side }: MatchedPosition, open: 'OPEN' | 'CLOSE') =>
  (side === 'long') === (open === 'OPEN') ? 'BUY' : 'SELL';
const textOf = (price: Decimal | null) => price?.toString();

interface OperationContext {
  /** Everything that the plan sends for the same position. */
  readonly positionValues: readonly StepValues[];
  /** Leverage of each contract after the plan has changed it. */
  readonly leverageAfter: LeverageByContract;
}

/**
 * Looks at all steps of the position, since a reducing order has no targets of its own. Its flag
 * becomes true when a neighbouring step sets a stop loss or adds contracts with a take profit or
 * stop loss.
 */
const setsTargets = (positionValues: readonly StepValues[]) =>
  positionValues.some(
    (values) =>
      values.kind === 'setStopLoss' ||
      (values.kind === 'addPosition' && Boolean(values.takeProfit || values.stopLoss)),
  );

/** Returns the exchange's operation for a step. Some operations expect numbers, others strings. */
function toOperation(
  { matched, values }: SendableStep,
  { positionValues, leverageAfter }: OperationContext,
): object | null {
  const { contract, position } = matched;
  const contractId = contract.record.id;
  // Merged positions get null here, so the conditional spreads below leave `positionId` out of
  // their operations altogether instead of sending an empty value.
  const positionId = isMerged(matched) ? null : toNumericId(position.id);
  // The current leverage, even if another step lowers it: the exchange carries out that step first,
  // and uses the new leverage for the orders.
  const leverage = position.leverageLevel;
  switch (values.kind) {
    case 'reduceLeverage': {
      // Starts from the leverage after the whole plan, so the side that this step doesn't touch is
      // sent with its final value and not with one that another step is about to replace.
      const newLeverage = leverageOfStep(matched, values.to, leverageAfter);
      // Without known leverage for the contract there is no operation. Spreading null adds no
      // keys, so the entry in the body then has only its `dimension`.
      if (!newLeverage) return null;
      return {
        levelEdit: {
          contractId,
          nowLevel: String(newLeverage.long),
          sellLeverage: String(newLeverage.short),
          ...(positionId && { positionId: String(positionId) }),
        },
      };
    }
    // Every value in this operation is a string, including flags and numbers, while the adding and
    // stop-loss operations send real numbers. Convert a value when copying it between the cases.
    case 'reducePosition':
      return {
        orderCreate: {
          contractId: String(contractId),
          volume: values.contracts.toString(),
          positionType: String(modeCode(matched)),
          open: 'CLOSE',
          side: orderSide(matched, 'CLOSE'),
          price: '0',
          type: String(OrderTypeCode.market),
          isConditionOrder: 'false',
          leverageLevel: String(leverage),
          ...(positionId && { positionId: String(positionId) }),
          orderUnit: '2',
          isOto: String(setsTargets(positionValues)),
          isCheckLiq: '1',
        },
      };
    case 'addPosition': {
      const { contracts, price, takeProfit, stopLoss } = values;
      // One target is enough to set the shared fields. With only a stop loss, `isOto` is true and
      // `tpslVolume` is sent, but the take-profit keys stay absent.
      const hasTargets = Boolean(takeProfit || stopLoss);
      return {
        orderCreate: {
          contractId,
          volume: contracts.toNumber(),
          positionType: modeCode(matched),
          open: 'OPEN',
          side: orderSide(matched, 'OPEN'),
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
      // The same text serves as trigger price and as limit price: a stop at 95.5 is triggered at
      // 95.5 and placed at 95.5.
      const price = values.price.toString();
      const target = {
        triggerType: TriggerKind.stopLoss,
        triggerPrice: price,
        volume: values.contracts.toNumber(),
        // The exchange expects a limit order here.
        price,
        type: OrderTypeCode.goodTillCancelled,
        tagPriceTrigger: 0,
      };
      return {
        conditionCreate: {
          contractId,
          positionType: modeCode(matched),
          side: orderSide(matched, 'CLOSE'),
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
  currentLeverage: LeverageByContract,
): LeverageByContract {
  // Works on a copy, so that the caller's map keeps the leverage from before the plan.
  const leverageAfter = new Map(currentLeverage);
  for (const { matched, values } of steps) {
    const { id } = matched.contract.record;
    const leverage = leverageAfter.get(id);
    // Contracts that aren't in the map are skipped, not added. If two steps change the same side
    // of a contract, the later one determines the result.
    if (values.kind === 'reduceLeverage' && leverage) {
      leverageAfter.set(id, changeLeverageOfSide(leverage, matched.side, values.to));
    }
  }
  return leverageAfter;
}

/**
 * Returns the leverage that a single step sets. Separate positions each have their own, even on the
 * same side.
 */
export function leverageOfStep(
  matched: MatchedPosition,
  target: number,
  leverageAfter: LeverageByContract,
) {
  const leverage = leverageAfter.get(matched.contract.record.id);
  // Applies the target again, because the map holds one value per side. If two separate longs go
  // to 5 and then to 3, the map ends with 3 for long, but the first step must still send 5.
  return leverage && changeLeverageOfSide(leverage, matched.side, target);
}

const groupBy = <Item, Key>(items: readonly Item[], keyOf: (item: Item) => Key) => {
  const groups = new Map<Key, Item[]>();
  // A Map keeps the order of insertion, so groups appear in the order of their first item and
  // items keep their order within a group. Keys 7, 9, 7 give the group of 7 with the first and
  // third item, then that of 9.
  for (const item of items) groups.set(keyOf(item), [...(groups.get(keyOf(item)) ?? []), item]);
  return [...groups];
};

/**
 * Returns the body for `ai_rebalance_execute`: contracts, their positions, and the steps for each
 * position.
 */
export function rebalancingBody(
  steps: readonly SendableStep[],
  currentLeverage: LeverageByContract,
) {
  // Must be complete before any entry is built, since a leverage edit early in the plan also sends
  // what later steps set.
  const leverageAfter = leverageAfterSteps(steps, currentLeverage);
  const positionEntry = (id: string, positionSteps: readonly SendableStep[]) => {
    const positionValues = positionSteps.map(({ values }) => values);
    // The entry names its position if it is a separate one, or if any step sets a stop loss. So a
    // merged position can have an ID here although its operations have none.
    const needsId = positionSteps.some(
      ({ matched, values }) => !isMerged(matched) || values.kind === 'setStopLoss',
    );
    const stepEntries = positionSteps.map((step) => ({
      dimension: STEPS[step.values.kind].dimension,
      ...toOperation(step, { positionValues, leverageAfter }),
    }));
    return { ...(needsId && { positionId: toNumericId(id) }), steps: stepEntries };
  };
  return {
    contracts: groupBy(steps, ({ matched }) => matched.contract.record.id).map(
      ([contractId, contractSteps]) => ({
        contractId,
        positions: groupBy(contractSteps, ({ matched }) => matched.position.id).map(([id, steps]) =>
          positionEntry(id, steps),
        ),
      }),
    ),
  };
}
