import type { MarketSymbol, OrderBook, OrderBookLevel } from '@/data/markets';
import { BookSide } from './BookSide';
import type { BookSides } from './bookSides';

const MOST_ROWS = 40;

interface OrderBookRowsProps {
  readonly book: OrderBook;
  readonly sides: BookSides;
  /** The price step that the book is merged to. */
  readonly step: string;
  readonly known: MarketSymbol;
}

/** Bids on the left and asks on the right, the best prices on top; or one side alone. */
export function OrderBookRows({ book, sides, ...look }: OrderBookRowsProps) {
  const rows = Math.min(MOST_ROWS, Math.max(book.asks.length, book.bids.length));
  const shown = (levels: readonly OrderBookLevel[]) => ({ ...look, levels, rows });
  const isWhole = sides === 'both';
  return (
    <div dir="ltr" className="flex text-12 tabular-nums">
      {sides !== 'asks' && <BookSide {...shown(book.bids)} colour="rise" />}
      {sides !== 'bids' && <BookSide {...shown(book.asks)} colour="fall" priceFirst={isWhole} />}
    </div>
  );
}
