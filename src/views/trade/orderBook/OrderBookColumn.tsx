import { type ReactNode, type RefObject, useLayoutEffect, useRef, useState } from 'react';
import {
  type OrderBookLevel,
  type SymbolRef,
  useOrderBook,
  useSymbol,
  useSymbolCoins,
} from '@/data/markets';
import { useText } from '@/texts';
import {
  BookLevel,
  type BookLevelOptions,
  type BookSideName,
  largestQuantityOf,
} from './BookLevel';
import { type BookSides, BookSidesButton } from './BookSidesButton';
import { BuyShareBar } from './BuyShareBar';
import { type DepthStep, DepthStepButton } from './DepthStepButton';

/** In pixels. Rows are a little higher if the column has space left. */
const MIN_ROW_HEIGHT = 20;

interface OrderBookColumnProps extends SymbolRef, Pick<BookLevelOptions, 'ownPrices' | 'onPick'> {
  readonly depthStep: DepthStep;
  readonly sides: BookSides;
  readonly onSidesChange: (sides: BookSides) => void;
  /** Uses one scale for the bars of both sides, so that they can be compared. */
  readonly commonScale?: boolean;
  /** Displayed above the order book, such as the funding rate. */
  readonly above?: ReactNode;
  /** Displayed between the two sides, such as the last price. */
  readonly children: ReactNode;
}

/** Order book next to an order form, with as many levels as fit into its height. */
export function OrderBookColumn({
  market,
  symbol,
  depthStep,
  sides,
  onSidesChange,
  commonScale = false,
  above,
  children,
  ...levelProps
}: OrderBookColumnProps) {
  const { step } = depthStep;
  const book = useOrderBook(market, symbol, step);
  const sideProps = {
    ...levelProps,
    isStale: !book?.isLive,
    marketSymbol: useSymbol(market, symbol),
    step,
  };
  const { asks = [], bids = [] } = book ?? {};
  const isCompared = commonScale && sides === 'both';
  return (
    <div className="flex h-full flex-col gap-1.5 text-11">
      {above}
      <ColumnTitles market={market} symbol={symbol} />
      {sides !== 'bids' && (
        <BookSide {...sideProps} levels={asks} otherLevels={isCompared ? bids : []} side="ask" />
      )}
      {children}
      {sides !== 'asks' && (
        <BookSide {...sideProps} levels={bids} otherLevels={isCompared ? asks : []} side="bid" />
      )}
      <BuyShareBar book={book} />
      <div className="flex items-center gap-2">
        <DepthStepButton {...depthStep} />
        <BookSidesButton sides={sides} onChange={onSidesChange} />
      </div>
    </div>
  );
}

function ColumnTitles({ market, symbol }: SymbolRef) {
  const t = useText();
  const { base, quote } = useSymbolCoins(market, symbol);
  return (
    <div dir="ltr" className="flex justify-between gap-2 text-10 text-tertiary leading-tight">
      <span>
        {t('trade_price')}
        <br />({quote})
      </span>
      <span className="text-end">
        {t('trade_quantity')}
        <br />({base})
      </span>
    </div>
  );
}

interface BookSideProps extends BookLevelOptions {
  readonly side: BookSideName;
  readonly levels: readonly OrderBookLevel[];
  /** Levels of the other side that share the scale of the bars. */
  readonly otherLevels: readonly OrderBookLevel[];
}

/**
 * One side of the order book. Its best price is next to the other side; missing levels are empty
 * rows.
 */
function BookSide({ levels, otherLevels, ...levelProps }: BookSideProps) {
  const container = useRef<HTMLDivElement>(null);
  const rows = useRowsThatFit(container, MIN_ROW_HEIGHT);
  const visibleLevels = levels.slice(0, rows);
  const maxQuantity = largestQuantityOf([...visibleLevels, ...otherLevels.slice(0, rows)]);
  return (
    <div ref={container} className="flex min-h-0 flex-1">
      <ol
        dir="ltr"
        className={`flex min-w-0 flex-1 tabular-nums ${levelProps.side === 'ask' ? 'flex-col-reverse' : 'flex-col'}`}
      >
        {Array.from({ length: rows }, (_, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: levels are identified by their position
          <li key={index} className="flex h-7 min-h-0">
            <BookLevel
              {...levelProps}
              level={visibleLevels[index]}
              maxQuantity={maxQuantity}
              layout="column"
            />
          </li>
        ))}
      </ol>
    </div>
  );
}

/** Returns how many rows fit into the element. */
function useRowsThatFit(element: RefObject<HTMLElement | null>, minRowHeight: number): number {
  const [rows, setRows] = useState(0);
  useLayoutEffect(() => {
    const { current } = element;
    if (!current) return;
    const measure = () => setRows(Math.floor(current.clientHeight / minRowHeight));
    const observer = new ResizeObserver(measure);
    observer.observe(current);
    measure();
    return () => observer.disconnect();
  }, [element, minRowHeight]);
  return rows;
}
