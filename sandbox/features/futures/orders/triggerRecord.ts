import type { JsonObject } from '@bufbuild/protobuf';
import { OrderKind } from './FuturesOrder';
import { contractNames, mannerCodes, sideCodes, text } from './orderRecord';
import type { TriggerOrder } from './TriggerOrder';

/** A planned order or a target as the lists and the stream give it. */
export function triggerRecord(order: TriggerOrder): JsonObject {
  const { id, contract, kind, orderKind, trail, positionId } = order;
  return {
    id,
    triggerOrderId: id,
    ...contractNames(contract),
    ...mannerCodes(order),
    ...sideCodes(order),
    triggerType: kind,
    type: orderKind === OrderKind.market ? 2 : 1,
    timeInForce: orderKind,
    leverageLevel: order.leverage,
    triggerPrice: text(order.trigger),
    tagPriceTrigger: order.byMark ? 1 : 0,
    price: text(order.price),
    volume: text(order.volume),
    isBatch: order.isPart ? 1 : 0,
    trailCallbackType: trail?.isRatio ? 1 : 0,
    trailCallbackRatio: text(trail?.distance),
    status: order.status,
    memo: order.memo,
    expireTime: order.expiresAt,
    ctime: order.time,
    mtime: order.changedAt,
    ...(positionId && { positionId }),
    ...(order.isOfOrder && { tpslScope: 'ORDER_FIXED_QTY' }),
  };
}
