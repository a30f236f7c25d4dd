import { type FuturesPosition, positionKey } from '@/data/futures/account';
import type { Action } from '@/data/sending';
import { tryParseDecimal } from '@/lib/decimal';
import { anything } from '@/lib/read';
import type { FuturesOrder } from './FuturesOrder';
import { type FuturesTriggerOrder, isTargetOf, TriggerKind } from './FuturesTriggerOrder';
import { orderList, triggerOrderList } from './openOrders';

export type TargetKind = 'takeProfit' | 'stopLoss';

/** One price to wait for. Prices are decimal texts, volumes whole contracts. */
export interface Target {
  readonly kind: TargetKind;
  readonly triggerPrice: string;
  /** Which price is compared with it. */
  readonly basis: 'latest' | 'mark';
  /** Null closes at market. */
  readonly price: string | null;
  readonly volume: string;
  /** For these contracts only; otherwise for the whole position, as large as it will be. */
  readonly isForPart: boolean;
}

/** A stop that follows the price and fires when it has come back by `distance`. */
export interface TrailingStop {
  /** A price, or a share of it. */
  readonly type: 'distance' | 'ratio';
  readonly distance: string;
  readonly volume: string;
}

const itemOf = (target: Target) => ({
  isBatch: target.isForPart ? 1 : 0,
  triggerType: TriggerKind[target.kind],
  type: target.price === null ? 2 : 1,
  price: target.price ?? 0,
  volume: target.volume,
  triggerPrice: target.triggerPrice,
  tagPriceTrigger: target.basis === 'mark' ? 1 : 0,
});

const trailingItemOf = ({ type, distance, volume }: TrailingStop) => ({
  triggerType: TriggerKind.trailing,
  trailCallbackType: type === 'ratio' ? 1 : 0,
  trailCallbackRatio: distance,
  type: 2,
  price: 0,
  triggerPrice: 0,
  volume,
});

const isSame = (one: string | null, other: string | null) => {
  const [value, wanted] = [tryParseDecimal(one), tryParseDecimal(other)];
  return value !== null && wanted !== null && value.eq(wanted);
};

const CREATE = '/futures/api/order/condition_create';

async function waitingNow(): Promise<readonly FuturesTriggerOrder[]> {
  const orders = await triggerOrderList.load();
  if (!orders) throw new Error('trigger orders unknown');
  return orders;
}

function setting(
  position: FuturesPosition,
  orderList: readonly object[],
  isThisOne: (order: FuturesTriggerOrder) => boolean,
): Action<unknown> {
  const { id, contractId, positionType, leverageLevel, orderSide, mergeSplitMode } = position;
  return {
    key: positionKey(id),
    path: CREATE,
    body: {
      contractId,
      positionType: positionType === 'cross' ? 1 : 2,
      leverageLevel,
      side: orderSide === 'BUY' ? 'SELL' : 'BUY',
      orderUnit: 2,
      orderList,
      ...(mergeSplitMode === 'separate' && { positionId: id }),
    },
    read: anything,
    async find(since) {
      const isOwn = isTargetOf(position);
      return (await waitingNow())
        .filter((order) => isOwn(order) && (order.ctime ?? 0) >= since && isThisOne(order))
        .map((order) => order.id);
    },
  };
}

/** They are set together or not at all. One for the whole position takes the place of the last. */
export const settingTargets = (
  position: FuturesPosition,
  targets: readonly Target[],
): Action<unknown> =>
  setting(position, targets.map(itemOf), ({ triggerType, triggerPrice }) => {
    const [first] = targets;
    return (
      first !== undefined &&
      triggerType === TriggerKind[first.kind] &&
      isSame(triggerPrice, first.triggerPrice)
    );
  });

export const settingTrailingStop = (
  position: FuturesPosition,
  stop: TrailingStop,
): Action<unknown> =>
  setting(
    position,
    [trailingItemOf(stop)],
    ({ triggerType, trailCallbackRatio }) =>
      triggerType === TriggerKind.trailing && isSame(trailCallbackRatio, stop.distance),
  );

const ATTACHED = { takeProfit: 'takerProfitTrigger', stopLoss: 'stopLossTrigger' } as const;

async function targetsNow({ id }: FuturesOrder) {
  const order = (await orderList.load())?.find((one) => one.id === id);
  if (!order) throw new Error('order unknown');
  return order.otoOrder;
}

/** The one may follow the other at once: under the same key it would pass for a second tap. */
export const orderTargetKeys = (orderId: string) => ({
  attach: `targets ${orderId}`,
  detach: `removed targets ${orderId}`,
});

/** For an order that waits: they go over to its position when it is filled. */
export const attachingTargets = (
  order: FuturesOrder,
  targets: readonly Target[],
): Action<unknown> => ({
  key: orderTargetKeys(order.id).attach,
  path: CREATE,
  body: {
    contractId: order.contractId,
    side: order.side === 'BUY' ? 'SELL' : 'BUY',
    orderId: order.id,
    orderList: targets.map(itemOf),
  },
  read: anything,
  async find() {
    const attached = await targetsNow(order);
    return targets.every(({ kind, triggerPrice }) =>
      isSame(attached?.[ATTACHED[kind]] ?? null, triggerPrice),
    );
  },
});

/** Takes such targets back. */
export const detachingTargets = (
  order: FuturesOrder,
  kinds: readonly TargetKind[],
): Action<unknown> => ({
  key: orderTargetKeys(order.id).detach,
  path: '/futures/api/order/order_cancel_v2',
  body: {
    masterOrderId: order.id,
    isConditionOrder: true,
    triggerTypes: (['takeProfit', 'stopLoss'] as const)
      .filter((kind) => kinds.includes(kind))
      .map((kind) => TriggerKind[kind])
      .join(),
  },
  read: anything,
  async find() {
    const attached = await targetsNow(order);
    return kinds.every((kind) => !attached?.[ATTACHED[kind]]);
  },
});
