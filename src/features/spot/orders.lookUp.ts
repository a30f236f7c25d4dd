import { isAnyOrderOpen, newOrderStateOf, newOrderStateText } from '@/data/live';
import { defineLookUp, isCreatedWithin, titleWith } from '@/data/sending';
import {
  fetchOpenOrders,
  fetchOrderHistory,
  LIMIT_ORDER,
  openOrders,
  type SpotOrder,
} from '@/data/spot';
import { isSameAmount } from '@/lib/decimal';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import type { OrderRequest } from './placing/orderRequest';
import { type OrderDescription, spotOrderText } from './spotOrderTexts';

const openCurrentOrdersPage = () => push('/spotOrderScreen', { tab: 'nowOrder' });
/** For orders that are no longer open. */
const openOrderHistoryPage = () => push('/spotOrderScreen', { tab: 'historyOrder' });

const matchesOrder = ({ symbol, side, price, volume }: OrderDescription, order: SpotOrder) =>
  order.symbol === symbol &&
  order.side === side &&
  (order.type === LIMIT_ORDER) === (price !== null) &&
  (price === null || isSameAmount(order.price, price)) &&
  (volume === null || isSameAmount(order.volume, volume));

const openTabWithOrder = async ({ price }: OrderDescription, found: readonly string[]) =>
  price !== null && (await isAnyOrderOpen(found, openOrders.loadOrThrow))
    ? openCurrentOrdersPage()
    : openOrderHistoryPage();

const placedOrderLookUp = defineLookUp('spotOrder', {
  title(placed: OrderDescription) {
    const { symbol } = placed;
    const orderText = spotOrderText(placed);
    return orderText
      ? titleWith(orderText, l10nTranslate('assets_spot'), symbol)
      : l10nTranslate('sending_spotOrder', { symbol });
  },
  openRecords: openTabWithOrder,
  successText: () => l10nTranslate('trade_createOrderSuccess'),
  isOrder: true,
  canOutcomeChange: true,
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
      .filter((order) => isCreatedWithin(time, order.ctime) && matchesOrder(placed, order))
      .sort((first, second) => second.ctime - first.ctime);
    const found = orders.map(({ id }) => id);
    // The exchange immediately cancels the part of a market order that it can't fill.
    const [latestMarketOrder] = placed.price === null ? orders : [];
    const state = latestMarketOrder ? newOrderStateOf(latestMarketOrder) : 'placed';
    if (!state) throw new Error('An order is still being cancelled');
    const deviationText = newOrderStateText(state);
    return deviationText ? { deviationText, found } : found;
  },
});

/**
 * `enteredQuantity` is needed for the text if the user has entered a quantity, but the order
 * contains an amount.
 */
export function spotOrderLookUp(
  { symbol, side, price, volume }: OrderRequest,
  enteredQuantity?: string,
) {
  const shown = enteredQuantity ? { coins: enteredQuantity } : volume;
  const size = side === 'BUY' && price === null ? { volume: null, shown } : { volume };
  return placedOrderLookUp({ symbol, side, price, ...size });
}
