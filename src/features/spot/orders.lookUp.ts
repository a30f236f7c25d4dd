import { CANCELLED, endingText, fateOf, isStillWaiting, orderText } from '@/data/live';
import { baseCoinOf, quoteCoinOf } from '@/data/markets';
import { isMadeIn, lookUp, mayBeBefore, titleWith } from '@/data/sending';
import {
  allOpenOrders,
  fetchOpenOrders,
  fetchOrderHistory,
  LIMIT_ORDER,
  openOrders,
  type SpotOrder,
} from '@/data/spot';
import { isSameAmount } from '@/lib/decimal';
import { formatSum } from '@/lib/numbers';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import type { OrderRequest } from './placing/orderRequest';

const MOST_LISTED = 100;

const openRecords = () => push('/spotOrderScreen', { tab: 'nowOrder' });
/** Where orders are that no longer wait. */
const openHistory = () => push('/spotOrderScreen', { tab: 'historyOrder' });

interface Placed {
  readonly symbol: string;
  readonly side: 'BUY' | 'SELL';
  /** Null at market. */
  readonly price: string | null;
  /** Null for what is bought at market: its record names the coins bought, not the money sent. */
  readonly volume: string | null;
  /** The money that is spent at market. */
  readonly shown?: string;
}

/** "Buy 0.0124 BTC at 80,000"; empty where nobody knows how much. */
function wordsOf({ symbol, side, price, volume, shown: money }: Placed): string {
  const base = baseCoinOf('spot', symbol);
  const buys = side === 'BUY';
  if (volume !== null) {
    return orderText({ buys, price, sum: formatSum(volume, base) });
  }
  if (!money) return '';
  const sum = formatSum(money, quoteCoinOf('spot', symbol));
  return orderText({ buys, price, sum, coin: base });
}

const isLike = ({ symbol, side, price, volume }: Placed, order: SpotOrder) =>
  order.symbol === symbol &&
  order.side === side &&
  (order.type === LIMIT_ORDER) === (price !== null) &&
  (price === null || isSameAmount(order.price, price)) &&
  (volume === null || isSameAmount(order.volume, volume));

const fetchWaiting = async () =>
  (await fetchOpenOrders(allOpenOrders, { size: MOST_LISTED })).items;

const openPlaced = async ({ price }: Placed, found: readonly string[]) =>
  price !== null && (await isStillWaiting(found, fetchWaiting)) ? openRecords() : openHistory();

const findPlaced = lookUp('spotOrder', {
  title(placed: Placed) {
    const { symbol } = placed;
    const words = wordsOf(placed);
    return words
      ? titleWith(words, l10nTranslate('assets_spot'), symbol)
      : l10nTranslate('sending_spotOrder', { symbol });
  },
  openRecords: openPlaced,
  placed: () => l10nTranslate('trade_createOrderSuccess'),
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

export function findOrder({ symbol, side, price, volume }: OrderRequest) {
  const sum = side === 'BUY' && price === null ? { volume: null, shown: volume } : { volume };
  return findPlaced({ symbol, side, price, ...sum });
}

const FILLED = 2;

interface Cancelled {
  readonly id: string;
  readonly symbol: string;
  readonly ctime: number;
  readonly shown?: Omit<Placed, 'symbol'>;
}

export const findCancelled = lookUp('cancelledSpotOrder', {
  title: ({ symbol, shown }: Cancelled) =>
    titleWith(
      l10nTranslate('sending_cancelledOrder', { symbol }),
      shown && wordsOf({ symbol, ...shown }),
    ),
  openRecords: openHistory,
  async find({ id, symbol, ctime }) {
    const time = { start: new Date(ctime - 1000), end: new Date(ctime + 1000) };
    const filter = { symbol, type: 'all', side: 'all', status: 'all', ...time } as const;
    const { items } = await fetchOrderHistory(filter);
    const { status = null } = items.find((order) => order.id === id) ?? {};
    if (status === FILLED) return { instead: l10nTranslate('trade_filledBefore') };
    return CANCELLED.includes(status);
  },
});

/** Whether all orders of a pair, or of all pairs, that were there before are gone. */
export const findNoneLeft = lookUp('allCancelledSpotOrders', {
  title: ({ symbol }: { readonly symbol: string }) =>
    titleWith(l10nTranslate('sending_cancelling'), symbol),
  openRecords,
  find: async ({ symbol }, time) =>
    (await openOrders.loadOrThrow()).every(
      (order) => !mayBeBefore(time, order.ctime) || (symbol !== '' && order.symbol !== symbol),
    ),
});
