import { codeOfMargin } from '@/data/futures/account';
import { OrderCode, TriggerKind } from '@/data/futures/orders';
import { leverageAfter } from '@/lib/assistant';
import type { Decimal } from '@/lib/decimal';
import type { Side } from '@/lib/futures';
import { sentId } from '@/lib/read';
import type { Held, Outgoing } from './outgoing';
import { STEPS } from './steps';

/** A step that goes out, with the position that it is for. */
export interface SentStep {
  readonly held: Held;
  readonly outgoing: Outgoing;
}

type Levels = Readonly<Record<Side, number>>;

/** By contract. */
export type LevelsByContract = ReadonlyMap<number, Levels>;

const isMerged = ({ open }: Held) => open.mergeSplitMode === 'merged';
const modeCode = ({ open }: Held) => codeOfMargin(open.positionType);
const orderSide = ({ side }: Held, opens: boolean) =>
  (side === 'long') === opens ? 'BUY' : 'SELL';
const textOf = (price: Decimal | null) => price?.toString();

interface Context {
  /** All that the plan does to the same position. */
  readonly others: readonly Outgoing[];
  /** Of each contract, once the plan's new leverage is set. */
  readonly levels: LevelsByContract;
}

const setsTargets = (others: readonly Outgoing[]) =>
  others.some(
    (one) =>
      one.kind === 'setStopLoss' ||
      (one.kind === 'addPosition' && Boolean(one.takeProfit || one.stopLoss)),
  );

/** The exchange takes figures as numbers in some operations, and as texts in others. */
function operation({ held, outgoing }: SentStep, { others, levels }: Context): object | null {
  const { contract, open } = held;
  const contractId = contract.record.id;
  const positionId = isMerged(held) ? null : sentId(open.id);
  // Of now, also where the plan lowers it: the exchange does that first, and goes on with the new one.
  const leverage = open.leverageLevel;
  switch (outgoing.kind) {
    case 'reduceLeverage': {
      const own = levelsWith(held, outgoing.to, levels);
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
          type: String(OrderCode.market),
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
          type: OrderCode.goodTillCancelled,
          isConditionOrder: false,
          leverageLevel: leverage,
          ...(positionId && { positionId }),
          orderUnit: 2,
          price: price.toString(),
          isOto: hasTargets,
          // They are for what is added; the user's own for the position stay.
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
        type: OrderCode.goodTillCancelled,
        tagPriceTrigger: 0,
      };
      return {
        conditionCreate: {
          contractId,
          positionType: modeCode(held),
          side: orderSide(held, false),
          leverageLevel: leverage,
          ...(positionId && { positionId }),
          type: OrderCode.goodTillCancelled,
          orderUnit: 2,
          orderList: [target],
        },
      };
    }
  }
}

/** The leverage of each contract with all that the plan changes there; what it doesn't touch stays. */
export function levelsAfter(steps: readonly SentStep[], now: LevelsByContract): LevelsByContract {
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

/** What one step sets: positions that are held apart have a leverage each, also on the same side. */
export function levelsWith(held: Held, target: number, after: LevelsByContract) {
  const levels = after.get(held.contract.record.id);
  return levels && leverageAfter(levels, held.side, target);
}

const groupBy = <Item, Key>(items: readonly Item[], keyOf: (item: Item) => Key) => {
  const groups = new Map<Key, Item[]>();
  for (const item of items) groups.set(keyOf(item), [...(groups.get(keyOf(item)) ?? []), item]);
  return [...groups];
};

/** What "ai_rebalance_execute" takes: by contracts, their positions, and the steps of each. */
export function rebalancingBody(steps: readonly SentStep[], now: LevelsByContract) {
  const after = levelsAfter(steps, now);
  const positionEntry = (id: string, own: readonly SentStep[]) => {
    const others = own.map(({ outgoing }) => outgoing);
    const needsId = own.some(
      ({ held, outgoing }) => !isMerged(held) || outgoing.kind === 'setStopLoss',
    );
    const sent = own.map((step) => ({
      dimension: STEPS[step.outgoing.kind].dimension,
      ...operation(step, { others, levels: after }),
    }));
    return { ...(needsId && { positionId: sentId(id) }), steps: sent };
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
