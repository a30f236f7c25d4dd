import type { JsonObject } from '@bufbuild/protobuf';
import { OrderKind } from './FuturesOrder';
import { contractFields, positionSettingCodes, sideCodes, textOrZero } from './orderRecord';
import type { TriggerOrder } from './TriggerOrder';

/** Returns a planned order or target as the lists and the stream send it. */
export function triggerRecord(order: TriggerOrder): JsonObject {
  const { id, contract, kind, orderKind, trail, positionId } = order;
  return {
    id,
    triggerOrderId: id,
    ...contractFields(contract),
    ...positionSettingCodes(order),
    ...sideCodes(order),
    triggerType: kind,
    type: orderKind === OrderKind.market ? 2 : 1,
    timeInForce: orderKind,
    leverageLevel: order.leverage,
    triggerPrice: textOrZero(order.triggerPrice),
    tagPriceTrigger: order.byMark ? 1 : 0,
    price: textOrZero(order.price),
    volume: textOrZero(order.volume),
    isBatch: order.isPart ? 1 : 0,
    trailCallbackType: trail?.isRatio ? 1 : 0,
    trailCallbackRatio: textOrZero(trail?.distance),
    status: order.status,
    memo: order.endReason,
    expireTime: order.expiresAt,
    ctime: order.time,
    mtime: order.changedAt,
    ...(positionId && { positionId }),
    ...(order.isOfOrder && { tpslScope: 'ORDER_FIXED_QTY' }),
  };
}
