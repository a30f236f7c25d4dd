import { contractIdOf, type FuturesPosition } from '@/data/futures/account';
import {
  decimalOrNull,
  decimalZeroIfMissing,
  idOrEmpty,
  integer,
  integerOrFlag,
  integerOrNull,
  optional,
  orElse,
  type Reader,
  record,
  requiredId,
  scalarText,
  text,
} from '@/lib/read';
import { baseFields, type FuturesOrder, type FuturesOrderBase } from './FuturesOrder';

export const TriggerKind = {
  stopLoss: 1,
  takeProfit: 2,
  /** Planned order that waits for a higher (`plannedAbove`) or lower price (`plannedBelow`). */
  plannedAbove: 3,
  plannedBelow: 4,
  trailing: 6,
} as const;

/**
 * Order that is placed on the market when the price reaches `triggerPrice`. Either a planned order,
 * which opens or closes a position like any other order, or a target: the take profit, stop loss or
 * trailing stop of a position.
 */
export interface FuturesTriggerOrder extends FuturesOrderBase {
  /** One of `TriggerKind`. 0 if the exchange doesn't send it. */
  readonly triggerType: number;
  /** 1 for a limit order, 2 for a market order. */
  readonly type: number;
  readonly triggerPrice: string | null;
  /** Price that is compared with `triggerPrice`. */
  readonly tagPriceTrigger: 'latest' | 'mark';
  /** Position that a target closes. */
  readonly positionId: string | null;
  /** Whether a target closes only a part of the position. */
  readonly isBatch: boolean;
  /**
   * `ORDER_FIXED_QTY` for a target that was set together with an order and covers only the
   * contracts of that order.
   */
  readonly tpslScope: string | null;
  readonly trailCallbackType: 'distance' | 'ratio';
  readonly trailCallbackRatio: string | null;
  /** Time at which the order expires, in milliseconds. */
  readonly expireTime: number | null;
}

const codeOrZero = orElse(integerOrFlag, 0);

const readFields = record({
  ...baseFields,
  id: idOrEmpty,
  triggerOrderId: idOrEmpty,
  triggerType: codeOrZero,
  type: orElse(integer, 1),
  /** Missing for market orders. */
  price: decimalZeroIfMissing,
  triggerPrice: decimalOrNull,
  tagPriceTrigger: codeOrZero,
  positionId: optional(scalarText),
  isBatch: codeOrZero,
  tpslScope: orElse(text, null),
  trailCallbackType: codeOrZero,
  trailCallbackRatio: decimalOrNull,
  expireTime: integerOrNull,
});

/**
 * Reads a trigger order that has ended. It may lack a kind and an ID, as the app only displays it.
 */
export const readEndedTriggerOrder: Reader<FuturesTriggerOrder> = (value) => {
  const { triggerOrderId, id, ...order } = readFields(value);
  return {
    ...order,
    contractId: order.contractId || contractIdOf(order.symbol),
    id: triggerOrderId || id,
    hasOrderId: triggerOrderId !== '',
    tagPriceTrigger: order.tagPriceTrigger === 0 ? 'latest' : 'mark',
    isBatch: order.isBatch !== 0,
    trailCallbackType: order.trailCallbackType === 0 ? 'distance' : 'ratio',
  };
};

const readKind = record({ triggerType: integerOrFlag });

export const readFuturesTriggerOrder: Reader<FuturesTriggerOrder> = (value) => {
  const order = readEndedTriggerOrder(value);
  return { ...order, ...readKind(value), id: requiredId(order.id) };
};

export const isTriggerOrder = (
  order: FuturesOrder | FuturesTriggerOrder,
): order is FuturesTriggerOrder => 'triggerType' in order;

const { stopLoss, takeProfit, plannedAbove, plannedBelow, trailing } = TriggerKind;
const TARGET_KINDS: readonly number[] = [stopLoss, takeProfit, trailing];
const PLANNED_KINDS: readonly number[] = [plannedAbove, plannedBelow];

export const isTarget = ({ triggerType }: FuturesTriggerOrder) =>
  TARGET_KINDS.includes(triggerType);
export const isPlanned = ({ triggerType }: FuturesTriggerOrder) =>
  PLANNED_KINDS.includes(triggerType);

/** Returns whether the order is a take profit, stop loss or trailing stop of this position. */
export const isTargetOf =
  ({ id, orderSide }: Pick<FuturesPosition, 'id' | 'orderSide'>) =>
  (order: FuturesTriggerOrder): boolean =>
    order.positionId === id && order.side !== orderSide;
