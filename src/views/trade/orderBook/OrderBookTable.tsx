import {
  reloadSymbols,
  type SymbolRef,
  useOrderBook,
  useSymbol,
  useSymbolCoins,
  useSymbolTable,
} from '@/data/markets';
import { useText } from '@/texts';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { TableSkeleton } from '@/ui-kit/Skeleton/TableSkeleton';
import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import { BookLevel, type BookLevelOptions, largestQuantityOf } from './BookLevel';
import type { BookSides } from './BookSidesButton';

const ROW_HEIGHT = 28;

const placeOf = (place: number) => place;

interface OrderBookTableProps extends SymbolRef, Omit<BookLevelOptions, 'known' | 'isOld'> {
  readonly sides?: BookSides;
  /** Maximum number of levels on each side. */
  readonly rows: number;
}

/**
 * Order book with bids on the left and asks on the right, or with a single side. The best prices
 * are at the top.
 */
export function OrderBookTable({
  market,
  symbol,
  sides = 'both',
  rows,
  ...given
}: OrderBookTableProps) {
  const known = useSymbol(market, symbol);
  const status = useSymbolTable(market, (table) => table.status);
  const book = useOrderBook(market, symbol, given.step);
  const look = { ...given, known, isOld: !book?.isLive };
  const state = book ? 'ready' : status === 'failed' ? 'failed' : 'loading';
  const bids = book?.bids.slice(0, rows) ?? [];
  const asks = book?.asks.slice(0, rows) ?? [];
  const largest = { bid: largestQuantityOf(bids), ask: largestQuantityOf(asks) };
  const places = Array.from({ length: Math.max(bids.length, asks.length) }, (_, place) => place);
  return (
    <>
      <TableTitles market={market} symbol={symbol} sides={sides} />
      <LoadState
        compact
        of={{ status: state, items: places, refresh: () => reloadSymbols(market) }}
        loading={<TableSkeleton rows={Math.min(rows, 10)} />}
      >
        {(shown) => (
          // The bar of each level is animated, so only the visible levels are rendered.
          <VirtualList
            isExact
            items={shown}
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
                    layout={sides === 'both' ? 'priceFirst' : 'priceLast'}
                  />
                )}
              </div>
            )}
          />
        )}
      </LoadState>
    </>
  );
}

function TableTitles({ market, symbol, sides }: SymbolRef & { readonly sides: BookSides }) {
  const t = useText();
  const { base, quote } = useSymbolCoins(market, symbol);
  const quantity = `${t('trade_quantity')} (${base})`;
  return (
    <div
      dir="ltr"
      className="flex h-8 items-center justify-between gap-2 px-1.5 text-11 text-tertiary leading-tight"
    >
      <bdi className="text-left">{quantity}</bdi>
      <bdi className={sides === 'both' ? 'text-center' : 'text-right'}>
        {`${t('trade_price')} (${quote})`}
      </bdi>
      {sides === 'both' && <bdi className="text-right">{quantity}</bdi>}
    </div>
  );
}
