import { formatPriceToStep } from '@/data/markets';
import type { BookSideName } from './BookLevel';

interface PlacedOrder {
  readonly symbol: string;
  /** Null if the exchange doesn't send it. */
  readonly side: 'BUY' | 'SELL' | null;
  readonly price: string | null;
}

/**
 * Prices of the user's open orders on each side, rounded and formatted like those of the order
 * book.
 */
export type OwnPrices = Readonly<Record<BookSideName, ReadonlySet<string>>>;

export function ownPricesOf(
  orders: readonly PlacedOrder[] | undefined,
  symbol: string,
  step: string,
): OwnPrices {
  const pricesOf = (side: PlacedOrder['side']) =>
    new Set(
      orders?.flatMap((order) =>
        order.symbol === symbol && order.side === side && order.price
          ? [formatPriceToStep(order.price, step)]
          : [],
      ),
    );
  return { bid: pricesOf('BUY'), ask: pricesOf('SELL') };
}
