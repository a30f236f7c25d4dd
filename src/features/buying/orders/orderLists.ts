import { recordPages } from '@/data/paging';
import {
  decimalOrNull,
  decimalOrZero,
  integerOrNull,
  keyInList,
  ReadError,
  type Reader,
  record,
  text,
  textOrEmpty,
} from '@/lib/read';

/** Without its coin an order says nothing. */
const coinName: Reader<string> = (value) => {
  if (text(value) === '') throw new ReadError('the name of a coin', value);
  return text(value);
};

const read = record({
  sequence: textOrEmpty,
  type: textOrEmpty,
  /** In the exchange's own words. */
  status_text: textOrEmpty,
  coinSymbol: coinName,
  payCoin: textOrEmpty,
  price: decimalOrNull,
  /** Of coins. */
  volume: decimalOrNull,
  /** What buys them; with both fees it makes `totalAmount`. */
  totalPrice: decimalOrNull,
  thirdPartyFee: decimalOrZero,
  withdrawGasFee: decimalOrZero,
  totalAmount: decimalOrNull,
  realName: textOrEmpty,
  orderType: integerOrNull,
  ctime: integerOrNull,
});

export type BuyCryptoOrder = ReturnType<typeof readOrder>;

/** Without a number it is known by its place among the others: two may look alike. */
const readOrder = (sent: unknown, place: number) => {
  const order = read(sent);
  return { ...order, id: keyInList(order.sequence, place) };
};

export interface OrderFilter {
  /** Empty for all coins. */
  readonly coin: string;
  /** Among the completed ones. */
  readonly showCanceled: boolean;
}

const listOf = (name: 'unfinished' | 'complete', coinSymbol: string, more: object = {}) =>
  recordPages({
    queryKey: ['buying', 'orders', name, coinSymbol, more],
    path: `/spot/api/order/otc/${name}`,
    ask: ({ page, size: pageSize }) => ({
      body: { page, pageSize, ...more, ...(coinSymbol && { coinSymbol }) },
    }),
    list: 'orderList',
    size: 10,
    read: readOrder,
    idOf: ({ id }) => id,
  });

export const unfinishedOrders = (coin: string) => listOf('unfinished', coin);

export const completedOrders = ({ coin, showCanceled: isShowCanceled }: OrderFilter) =>
  listOf('complete', coin, { isShowCanceled });
