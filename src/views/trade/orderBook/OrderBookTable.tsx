/*
 * Shows an order book as a table whose rows pair the bid and the ask at the same position. The
 * book for the chosen price step is cut to `rows` levels per side, and from these come the largest
 * quantities and a list of row indexes. That list, not the levels, goes through `LoadState` to the
 * virtual list, and each row looks up its two levels by index. The titles have to follow the
 * column order of the rows for every value of `sides`.
 */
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

/**
 * In pixels. Must equal the `h-7` of the rows below (1.75rem, 28 pixels at the default font size),
 * because the list is told that this height is exact.
 */
const ROW_HEIGHT = 28;

/**
 * A row is identified by its position, so a price that moves up or down doesn't take its row with
 * it.
 */
const idOfIndex = (index: number) => index;

interface OrderBookTableProps
  extends SymbolRef,
    Omit<BookLevelOptions, 'marketSymbol' | 'isStale'> {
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
  ...levelProps
}: OrderBookTableProps) {
  const marketSymbol = useSymbol(market, symbol);
  const status = useSymbolTable(market, (table) => table.status);
  const book = useOrderBook(market, symbol, levelProps.step);
  // Without a book, `isLive` is undefined, so the levels count as stale then too, not only when
  // the book has stopped being live.
  const allLevelProps = { ...levelProps, marketSymbol, isStale: !book?.isLive };
  // A book wins over the status of the symbol table: once there is one, its levels are displayed
  // even if loading the symbols failed.
  const state = book ? 'ready' : status === 'failed' ? 'failed' : 'loading';
  const bids = book?.bids.slice(0, rows) ?? [];
  const asks = book?.asks.slice(0, rows) ?? [];
  // Each side has its own scale, so bars of equal length on the two sides can stand for different
  // quantities.
  const maxQuantities = { bid: largestQuantityOf(bids), ask: largestQuantityOf(asks) };
  // The longer side sets the number of rows. With 12 bids and 20 asks the indexes run from 0 to
  // 19, and rows 12 to 19 get an undefined bid level.
  const levelIndexes = Array.from(
    { length: Math.max(bids.length, asks.length) },
    (_, index) => index,
  );
  return (
    <>
      <TableTitles market={market} symbol={symbol} sides={sides} />
      <LoadState
        compact
        of={{ status: state, items: levelIndexes, refresh: () => reloadSymbols(market) }}
        loading={<TableSkeleton rows={Math.min(rows, 10)} />}
      >
        {(loadedIndexes) => (
          // The bar of each level is animated, so only the visible levels are rendered.
          <VirtualList
            hasExactRowHeight
            items={loadedIndexes}
            idOf={idOfIndex}
            rowHeight={ROW_HEIGHT}
            renderItem={(index) => (
              <div dir="ltr" className="flex h-7 text-12 tabular-nums">
                {sides !== 'asks' && (
                  <BookLevel
                    {...allLevelProps}
                    side="bid"
                    level={bids[index]}
                    maxQuantity={maxQuantities.bid}
                  />
                )}
                {sides !== 'bids' && (
                  <BookLevel
                    {...allLevelProps}
                    side="ask"
                    level={asks[index]}
                    maxQuantity={maxQuantities.ask}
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
  // With both sides this title is used twice, at the outer edges, with the price in the middle. A
  // single side has it once, with the price at the right.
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
