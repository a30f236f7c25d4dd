import { fateOf, isAnyOrderOpen, orderFateText } from '@/data/live';
import { defineLookUp, isCreatedWithin, titleWith } from '@/data/sending';
import {
  defaultOpenOrderFilter,
  fetchOpenOrders,
  fetchOrderHistory,
  LIMIT_ORDER,
  type SpotOrder,
} from '@/data/spot';
import { isSameAmount } from '@/lib/decimal';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import type { OrderRequest } from './placing/orderRequest';
import { type NamedOrder, spotOrderText } from './spotOrderTexts';

const MOST_LISTED = 100;

const openRecords = () => push('/spotOrderScreen', { tab: 'nowOrder' });
/** For orders that are no longer open. */
const openHistory = () => push('/spotOrderScreen', { tab: 'historyOrder' });

const isLike = ({ symbol, side, price, volume }: NamedOrder, order: SpotOrder) =>
  order.symbol === symbol &&
  order.side === side &&
  (order.type === LIMIT_ORDER) === (price !== null) &&
  (price === null || isSameAmount(order.price, price)) &&
  (volume === null || isSameAmount(order.volume, volume));

const fetchWaiting = async () =>
  (await fetchOpenOrders(defaultOpenOrderFilter, { size: MOST_LISTED })).items;

const openPlaced = async ({ price }: NamedOrder, found: readonly string[]) =>
  price !== null && (await isAnyOrderOpen(found, fetchWaiting)) ? openRecords() : openHistory();

const findPlaced = defineLookUp('spotOrder', {
  title(placed: NamedOrder) {
    const { symbol } = placed;
    const words = spotOrderText(placed);
    return words
      ? titleWith(words, l10nTranslate('assets_spot'), symbol)
      : l10nTranslate('sending_spotOrder', { symbol });
  },
  openRecords: openPlaced,
  placed: () => l10nTranslate('trade_createOrderSuccess'),
  isOrder: true,
  mayEndOtherwise: true,
  /** Searches both the open orders and the history. */
  async find(placed, time) {
    const filter = {
      type: placed.price === null ? 'market' : 'limit',
      side: placed.side === 'BUY' ? 'buy' : 'sell',
    } as const;
    const lists = await Promise.all([
      fetchOpenOrders(filter),
      fetchOrderHistory({ ...filter, ...time, symbol: placed.symbol, status: 'all' }),
    ]);
    const orders = lists
      .flatMap(({ items }) => items)
      .filter((order) => isCreatedWithin(time, order.ctime) && isLike(placed, order))
      .sort((one, other) => other.ctime - one.ctime);
    const found = orders.map(({ id }) => id);
    // The exchange immediately cancels the part of a market order that it can't fill.
    const [last] = placed.price === null ? orders : [];
    const fate = last ? fateOf(last) : 'placed';
    if (!fate) throw new Error('An order is still being cancelled');
    const instead = orderFateText(fate);
    return instead ? { instead, found } : found;
  },
});

/** `coins` is the quantity that the user has entered, if the order contains an amount instead. */
export function spotOrderLookUp({ symbol, side, price, volume }: OrderRequest, coins?: string) {
  const shown = coins ? { coins } : volume;
  const sum = side === 'BUY' && price === null ? { volume: null, shown } : { volume };
  return findPlaced({ symbol, side, price, ...sum });
}
