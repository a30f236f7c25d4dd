import { divideDecimals } from '@/lib/decimal';
import type { ServerText } from '../../http/inLanguage';
import { OrderStatus, receivedCoin, type SpotFill, type SpotOrder, statusOf } from './SpotOrder';

const STATUS_TEXTS: Readonly<Record<number, ServerText>> = {
  [OrderStatus.open]: { en: 'Open', zh: '未成交' },
  [OrderStatus.filled]: { en: 'Filled', zh: '完全成交' },
  [OrderStatus.partlyFilled]: { en: 'Partially filled', zh: '部分成交' },
  [OrderStatus.cancelled]: { en: 'Cancelled', zh: '已撤销' },
};

export const averagePrice = ({ money, filled, pair }: SpotOrder) =>
  divideDecimals(money, filled).toFixed(pair.priceDecimals);

/** An order as the lists give it. */
export function orderRecord(order: SpotOrder, language: keyof ServerText) {
  const { id, pair, side, price, filled, money, time } = order;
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
    dealMoney: money.toString(),
    remainVolume: volume.minus(filled).toString(),
    totalPrice: money.toString(),
    time_long: time,
    status,
    status_text: STATUS_TEXTS[status]?.[language] ?? '',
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
