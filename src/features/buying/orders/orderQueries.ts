import { pagedRecordsQuery } from '@/data/paging';
import {
  decimalOrNull,
  decimalZeroIfMissing,
  idOrEmpty,
  integerOrNull,
  ReadError,
  type Reader,
  record,
  text,
  textOrEmpty,
} from '@/lib/read';

/** An order without a coin is invalid, and is left out of the list. */
const coinName: Reader<string> = (value) => {
  if (text(value) === '') throw new ReadError('the name of a coin', value);
  return text(value);
};

const readOrder = record({
  sequence: idOrEmpty,
  type: textOrEmpty,
  /** Status in the user's language. */
  status_text: textOrEmpty,
  coinSymbol: coinName,
  payCoin: textOrEmpty,
  price: decimalOrNull,
  /** Number of coins. */
  volume: decimalOrNull,
  /** Price of the coins. Together with both fees it makes `totalAmount`. */
  totalPrice: decimalOrNull,
  thirdPartyFee: decimalZeroIfMissing,
  withdrawGasFee: decimalZeroIfMissing,
  totalAmount: decimalOrNull,
  realName: textOrEmpty,
  orderType: integerOrNull,
  ctime: integerOrNull,
});

export type BuyCryptoOrder = ReturnType<typeof readOrder>;

export interface OrderFilter {
  /** Empty for all coins. */
  readonly coin: string;
  /** Whether the completed orders include cancelled ones. */
  readonly showCanceled: boolean;
}

const ordersQuery = (
  name: 'unfinished' | 'complete',
  coinSymbol: string,
  extraParams: object = {},
) =>
  pagedRecordsQuery({
    queryKey: ['buying', 'orders', name, coinSymbol, extraParams],
    path: `/spot/api/order/otc/${name}`,
    request: ({ page, size: pageSize }) => ({
      body: { page, pageSize, ...extraParams, ...(coinSymbol && { coinSymbol }) },
    }),
    listField: 'orderList',
    size: 10,
    read: readOrder,
    idOf: ({ sequence }) => sequence,
  });

export const unfinishedOrdersQuery = (coin: string) => ordersQuery('unfinished', coin);

export const completedOrdersQuery = ({ coin, showCanceled: isShowCanceled }: OrderFilter) =>
  ordersQuery('complete', coin, { isShowCanceled });
