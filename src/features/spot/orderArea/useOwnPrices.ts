import { formatPriceToStep } from '@/data/markets';
import { useOpenSpotOrders } from '@/data/spotOrders';

/** Where the user has orders in the book of a pair, as the book writes these prices. */
export function useOwnPrices(symbol: string, step: string): ReadonlySet<string> {
  const orders = useOpenSpotOrders() ?? [];
  return new Set(
    orders.flatMap((order) =>
      order.symbol === symbol && order.price ? [formatPriceToStep(order.price, step)] : [],
    ),
  );
}
