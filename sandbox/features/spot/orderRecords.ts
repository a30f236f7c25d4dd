import type { JsonObject } from '@bufbuild/protobuf';
import { divideDecimals } from '@/lib/decimal';
import { SpotApiOrderListSchema, SpotOrderSchema } from '@/net/schema/generated/stream_pb';
import type { ServerText } from '../../http/inLanguage';
import { messagePayload, type Payload } from '../../streams/payload';
import { OrderStatus, receivedCoin, type SpotFill, type SpotOrder, statusOf } from './SpotOrder';

const STATUS_TEXTS: Readonly<Record<OrderStatus, ServerText>> = {
  [OrderStatus.open]: { en: 'Open', zh: '未成交' },
  [OrderStatus.filled]: { en: 'Filled', zh: '完全成交' },
  [OrderStatus.partlyFilled]: { en: 'Partially filled', zh: '部分成交' },
  [OrderStatus.cancelled]: { en: 'Canceled', zh: '已撤销' },
};

const averagePrice = ({ filledValue, filled, pair }: SpotOrder) =>
  divideDecimals(filledValue, filled).toFixed(pair.priceDecimals);

/** Returns an order as it appears in the lists. */
export function orderRecord(order: SpotOrder, translate: (text: ServerText) => string) {
  const { id, pair, side, price, filled, filledValue, time } = order;
  const status = statusOf(order);
  const volume = order.volume ?? filled;
  return {
    id,
    symbol: `${pair.coin.name}/${pair.quote}`,
    baseCoin: pair.coin.name,
    countCoin: pair.quote,
    side,
    type: price ? 1 : 2,
    price: price?.toString() ?? '0',
    volume: volume.toString(),
    deal_volume: filled.toString(),
    avg_price: averagePrice(order),
    dealMoney: filledValue.toString(),
    remainVolume: volume.minus(filled).toString(),
    totalPrice: filledValue.toString(),
    time_long: time,
    status,
    status_text: translate(STATUS_TEXTS[status]),
  };
}

export function fillRecord(fill: SpotFill) {
  const { order, fee } = fill;
  const isBuy = order.side === 'BUY';
  const coin = receivedCoin(order);
  return {
    id: fill.id,
    price: fill.price.toNumber(),
    volume: fill.quantity.toNumber(),
    trendSide: order.side,
    baseCoin: order.pair.coin.name,
    quoteCoin: order.pair.quote,
    buyFee: isBuy ? fee.toNumber() : 0,
    buyFeeCoin: isBuy ? coin : '',
    sellFee: isBuy ? 0 : fee.toNumber(),
    sellFeeCoin: isBuy ? '' : coin,
    ctime: fill.time,
  };
}

const openOrderFields = (order: SpotOrder): JsonObject => ({
  id: order.id,
  userId: order.account.uid,
  side: order.side,
  price: order.price?.toString() ?? '',
  volume: order.volume?.toString() ?? '',
  status: String(statusOf(order)),
  type: order.price ? '1' : '2',
  ctime: String(order.time),
  dealVolume: order.filled.toString(),
  dealMoney: order.filledValue.toString(),
  avgPrice: averagePrice(order),
  symbol: `${order.pair.coin.name}/${order.pair.quote}`,
});

/** In this message, `volume` is the total filled quantity. */
const tradeFields = (order: SpotOrder): JsonObject => ({
  id: order.id,
  uid: order.account.uid,
  side: order.side,
  type: order.price ? '1' : '2',
  price: order.price?.toString() ?? '',
  volume: order.filled.toString(),
  dealVolume: order.filled.toString(),
  dealMoney: order.filledValue.toString(),
  avgPrice: averagePrice(order),
  status: String(statusOf(order)),
  ctime: String(order.time),
});

export const openedOrderPayload = (order: SpotOrder): Payload =>
  messagePayload(SpotOrderSchema, { open: openOrderFields(order) });

export const filledOrderPayload = (order: SpotOrder): Payload =>
  messagePayload(SpotOrderSchema, { open: openOrderFields(order), trade: tradeFields(order) });

export const doneOrderPayload = (order: SpotOrder): Payload =>
  messagePayload(SpotOrderSchema, {
    done: {
      orderId: order.id,
      price: order.price?.toString() ?? '',
      remainingSize: order.volume?.minus(order.filled).toString() ?? '0',
      side: order.side,
      reason: order.volume?.gt(order.filled) ? 'canceled' : 'filled',
      order: tradeFields(order),
    },
  });

/** Returns the list of open orders, which is sent when a client subscribes to the channel. */
export function openOrdersPayload(orders: readonly SpotOrder[]): Payload {
  const open = orders.filter((order) => order.isOpen);
  return messagePayload(SpotApiOrderListSchema, {
    count: open.length,
    orderList: open.map((order) => {
      const { time_long, avg_price, deal_volume, status_text, ...shared } = orderRecord(
        order,
        ({ en }) => en,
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
