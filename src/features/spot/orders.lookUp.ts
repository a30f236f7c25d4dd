import { endingText, fateOf, isStillWaiting } from '@/data/live';
import { isMadeIn, lookUp, titleWith } from '@/data/sending';
import {
  allOpenOrders,
  fetchOpenOrders,
  fetchOrderHistory,
  LIMIT_ORDER,
  type SpotOrder,
} from '@/data/spot';
import { isSameAmount } from '@/lib/decimal';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { type NamedOrder, wordsOf } from './orderWords';
import type { OrderRequest } from './placing/orderRequest';

const MOST_LISTED = 100;

const openRecords = () => push('/spotOrderScreen', { tab: 'nowOrder' });
/** Where orders are that no longer wait. */
const openHistory = () => push('/spotOrderScreen', { tab: 'historyOrder' });

const isLike = ({ symbol, side, price, volume }: NamedOrder, order: SpotOrder) =>
  order.symbol === symbol &&
  order.side === side &&
  (order.type === LIMIT_ORDER) === (price !== null) &&
  (price === null || isSameAmount(order.price, price)) &&
  (volume === null || isSameAmount(order.volume, volume));

const fetchWaiting = async () =>
  (await fetchOpenOrders(allOpenOrders, { size: MOST_LISTED })).items;

const openPlaced = async ({ price }: NamedOrder, found: readonly string[]) =>
  price !== null && (await isStillWaiting(found, fetchWaiting)) ? openRecords() : openHistory();

const findPlaced = lookUp('spotOrder', {
  title(placed: NamedOrder) {
    const { symbol } = placed;
    const words = wordsOf(placed);
    return words
      ? titleWith(words, l10nTranslate('assets_spot'), symbol)
      : l10nTranslate('sending_spotOrder', { symbol });
  },
  openRecords: openPlaced,
  placed: () => l10nTranslate('trade_createOrderSuccess'),
  isOrder: true,
  mayEndOtherwise: true,
  /** Open and finished ones. */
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
      .filter((order) => isMadeIn(time, order.ctime) && isLike(placed, order))
      .sort((one, other) => other.ctime - one.ctime);
    const found = orders.map(({ id }) => id);
    // Of those at market the exchange cancels at once what isn't filled.
    const [last] = placed.price === null ? orders : [];
    const fate = last ? fateOf(last) : 'placed';
    if (!fate) throw new Error('an order is still being cancelled');
    const instead = endingText(fate);
    return instead ? { instead, found } : found;
  },
});

/** `coins` are those that were entered, where money is sent for them. */
export function findOrder({ symbol, side, price, volume }: OrderRequest, coins?: string) {
  const shown = coins ? { coins } : volume;
  const sum = side === 'BUY' && price === null ? { volume: null, shown } : { volume };
  return findPlaced({ symbol, side, price, ...sum });
}
