import type { JsonObject } from '@bufbuild/protobuf';
import { SpotApiOrderListSchema, SpotOrderSchema } from '@/net/schema/generated/stream_pb';
import { message, type Payload } from '../../streams/payload';
import { averagePrice, orderRecord } from './orderRecords';
import { type SpotOrder, statusOf } from './SpotOrder';

const placed = (order: SpotOrder): JsonObject => ({
  id: order.id,
  userId: order.uid,
  side: order.side,
  price: order.price?.toString() ?? '',
  volume: order.volume?.toString() ?? '',
  status: String(statusOf(order)),
  type: order.price ? '1' : '2',
  ctime: String(order.time),
  dealVolume: order.filled.toString(),
  dealMoney: order.money.toString(),
  avgPrice: averagePrice(order),
  symbol: `${order.pair.coin.name}/${order.pair.quote}`,
});

/** "volume" is here what has been filled altogether. */
const matched = (order: SpotOrder): JsonObject => ({
  id: order.id,
  uid: order.uid,
  side: order.side,
  type: order.price ? '1' : '2',
  price: order.price?.toString() ?? '',
  volume: order.filled.toString(),
  dealVolume: order.filled.toString(),
  dealMoney: order.money.toString(),
  avgPrice: averagePrice(order),
  status: String(statusOf(order)),
  ctime: String(order.time),
});

export const orderOpened = (order: SpotOrder): Payload =>
  message(SpotOrderSchema, { open: placed(order) });

export const orderFilled = (order: SpotOrder): Payload =>
  message(SpotOrderSchema, { open: placed(order), trade: matched(order) });

export const orderDone = (order: SpotOrder): Payload =>
  message(SpotOrderSchema, {
    done: {
      orderId: order.id,
      price: order.price?.toString() ?? '',
      remainingSize: order.volume?.minus(order.filled).toString() ?? '0',
      side: order.side,
      reason: order.volume?.gt(order.filled) ? 'canceled' : 'filled',
      order: matched(order),
    },
  });

/** The answer to a subscription. */
export function openOrderList(orders: readonly SpotOrder[]): Payload {
  const open = orders.filter((order) => order.isOpen);
  return message(SpotApiOrderListSchema, {
    count: open.length,
    orderList: open.map((order) => {
      const { time_long, avg_price, deal_volume, status_text, ...shared } = orderRecord(
        order,
        'en',
      );
      return {
        ...shared,
        timeLong: String(time_long),
        avgPrice: avg_price,
        dealVolume: deal_volume,
        statusText: status_text,
      };
    }),
  });
}
