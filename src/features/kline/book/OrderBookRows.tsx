import type { MarketSymbol, OrderBook, OrderBookLevel } from '@/data/markets';
import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import { BookLevel } from '@/views/trade';
import type { BookSides } from './bookSides';

const MOST_ROWS = 40;
const ROW_HEIGHT = 28;

const largestOf = (levels: readonly OrderBookLevel[]) =>
  Math.max(...levels.map(([, quantity]) => Number(quantity)));

const placeOf = (place: number) => place;

interface OrderBookRowsProps {
  readonly book: OrderBook;
  readonly sides: BookSides;
  /** The price step that the book is merged to. */
  readonly step: string;
  readonly known: MarketSymbol;
}

/** Bids on the left and asks on the right, the best prices on top; or one side alone. */
export function OrderBookRows({ book, sides, step, known }: OrderBookRowsProps) {
  const bids = book.bids.slice(0, MOST_ROWS);
  const asks = book.asks.slice(0, MOST_ROWS);
  const largest = { bid: largestOf(bids), ask: largestOf(asks) };
  const count = Math.max(bids.length, asks.length);
  const places = Array.from({ length: count }, (_, place) => place);
  const look = { step, known };
  return (
    // Each level has a bar that moves: only those in view are worth the work.
    <VirtualList
      isExact
      items={places}
      idOf={placeOf}
      rowHeight={ROW_HEIGHT}
      renderItem={(place) => (
        <div dir="ltr" className="flex h-7 text-12 tabular-nums">
          {sides !== 'asks' && (
            <BookLevel {...look} side="bid" level={bids[place]} largest={largest.bid} />
          )}
          {sides !== 'bids' && (
            <BookLevel
              {...look}
              side="ask"
              level={asks[place]}
              largest={largest.ask}
              priceFirst={sides === 'both'}
            />
          )}
        </div>
      )}
    />
  );
}
