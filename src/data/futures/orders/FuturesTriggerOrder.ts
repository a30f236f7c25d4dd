import { contractIdOf, type FuturesPosition } from '@/data/futures/account';
import {
  decimalOrNull,
  decimalOrZero,
  idOrEmpty,
  integer,
  integerOrFlag,
  integerOrNull,
  optional,
  orElse,
  ownId,
  type Reader,
  record,
  text,
  textForm,
} from '@/lib/read';
import { baseFields, type FuturesOrder, type FuturesOrderBase } from './FuturesOrder';

export const TriggerKind = {
  stopLoss: 1,
  takeProfit: 2,
  /** Planned orders, waiting for a price above or below. */
  planned: 3,
  plannedToo: 4,
  trailing: 6,
} as const;

/** An order that waits for a price: planned, or a target of a position. */
export interface FuturesTriggerOrder extends FuturesOrderBase {
  /** One of `TriggerKind`; 0 where the exchange doesn't say. */
  readonly triggerType: number;
  /** 1 for a limit order, 2 at market. */
  readonly type: number;
  readonly triggerPrice: string | null;
  /** Which price it waits for. */
  readonly tagPriceTrigger: 'latest' | 'mark';
  /** Of a target: the position that it ends. */
  readonly positionId: string | null;
  /** True for a target of a part; others end the whole position. */
  readonly isBatch: boolean;
  /** "ORDER_FIXED_QTY" for a target that came with an order. */
  readonly tpslScope: string | null;
  readonly trailCallbackType: 'distance' | 'ratio';
  readonly trailCallbackRatio: string | null;
  /** In milliseconds. */
  readonly expireTime: number | null;
}

const code = orElse(integerOrFlag, 0);

const readFields = record({
  ...baseFields,
  id: idOrEmpty,
  triggerOrderId: idOrEmpty,
  triggerType: code,
  type: orElse(integer, 1),
  /** None at market. */
  price: decimalOrZero,
  triggerPrice: decimalOrNull,
  tagPriceTrigger: code,
  positionId: optional(textForm),
  isBatch: code,
  tpslScope: orElse(text, null),
  trailCallbackType: code,
  trailCallbackRatio: decimalOrNull,
  expireTime: integerOrNull,
});

/** One that has ended may say neither its kind nor its id: it can only be looked at. */
export const readEndedTriggerOrder: Reader<FuturesTriggerOrder> = (value) => {
  const { triggerOrderId, id, ...order } = readFields(value);
  return {
    ...order,
    contractId: order.contractId || contractIdOf(order.symbol),
    id: triggerOrderId || id,
    isNamed: triggerOrderId !== '',
    tagPriceTrigger: order.tagPriceTrigger === 0 ? 'latest' : 'mark',
    isBatch: order.isBatch !== 0,
    trailCallbackType: order.trailCallbackType === 0 ? 'distance' : 'ratio',
  };
};

const readKind = record({ triggerType: integerOrFlag });

export const readFuturesTriggerOrder: Reader<FuturesTriggerOrder> = (value) => {
  const order = readEndedTriggerOrder(value);
  return { ...order, ...readKind(value), id: ownId(order.id) };
};

export const isTriggerOrder = (
  order: FuturesOrder | FuturesTriggerOrder,
): order is FuturesTriggerOrder => 'triggerType' in order;

const { stopLoss, takeProfit, planned, plannedToo, trailing } = TriggerKind;
const TARGETS: readonly number[] = [stopLoss, takeProfit, trailing];
const PLANNED: readonly number[] = [planned, plannedToo];

export const isTarget = ({ triggerType }: FuturesTriggerOrder) => TARGETS.includes(triggerType);
export const isPlanned = ({ triggerType }: FuturesTriggerOrder) => PLANNED.includes(triggerType);

/** Take profit, stop loss and trailing stop of this very position. */
export const isTargetOf =
  ({ id, orderSide }: Pick<FuturesPosition, 'id' | 'orderSide'>) =>
  (order: FuturesTriggerOrder): boolean =>
    order.positionId === id && order.side !== orderSide;
