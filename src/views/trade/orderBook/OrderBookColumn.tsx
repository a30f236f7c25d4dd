import { type ReactNode, type RefObject, useLayoutEffect, useRef, useState } from 'react';
import {
  type Listed,
  type OrderBookLevel,
  useOrderBook,
  useSymbol,
  useSymbolName,
} from '@/data/markets';
import { useText } from '@/texts';
import { BookLevel, type BookLook, type BookSideName, largestOf } from './BookLevel';
import { type BookSides, BookSidesButton } from './BookSidesButton';
import { BuyShareBar } from './BuyShareBar';
import { type DepthStep, DepthStepButton } from './DepthStepButton';

const ROW_HEIGHT = 20;

interface OrderBookColumnProps extends Listed, Pick<BookLook, 'ownPrices' | 'onPick'> {
  readonly depthStep: DepthStep;
  readonly sides: BookSides;
  readonly onSidesChange: (sides: BookSides) => void;
  /** Bars of both sides can be compared; otherwise each side has a scale of its own. */
  readonly commonScale?: boolean;
  /** Above everything: what belongs to the market, such as a funding rate. */
  readonly above?: ReactNode;
  /** Between the sides: the last price. */
  readonly children: ReactNode;
}

/** An order book beside an order form: as many levels as its height has room for. */
export function OrderBookColumn({
  market,
  symbol,
  depthStep,
  sides,
  onSidesChange,
  commonScale = false,
  above,
  children,
  ...pick
}: OrderBookColumnProps) {
  const { step } = depthStep;
  const book = useOrderBook(market, symbol, step);
  const look = { ...pick, isOld: !book?.isLive, known: useSymbol(market, symbol), step };
  const { asks = [], bids = [] } = book ?? {};
  const isCompared = commonScale && sides === 'both';
  return (
    <div className="flex h-full flex-col gap-1.5 text-11">
      {above}
      <ColumnTitles market={market} symbol={symbol} />
      {sides !== 'bids' && (
        <FittingSide {...look} levels={asks} rivals={isCompared ? bids : []} side="ask" />
      )}
      {children}
      {sides !== 'asks' && (
        <FittingSide {...look} levels={bids} rivals={isCompared ? asks : []} side="bid" />
      )}
      <BuyShareBar book={book} />
      <div className="flex items-center gap-2">
        <DepthStepButton {...depthStep} />
        <BookSidesButton sides={sides} onChange={onSidesChange} />
      </div>
    </div>
  );
}

function ColumnTitles({ market, symbol }: Listed) {
  const t = useText();
  const { base, quote } = useSymbolName(market, symbol);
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

interface BookSideProps extends BookLook {
  readonly side: BookSideName;
  readonly levels: readonly OrderBookLevel[];
  /** Levels of the other side that the bars are compared with. */
  readonly rivals: readonly OrderBookLevel[];
}

/** The best price of each side stands next to the other side; rows without a level are blank. */
function FittingSide({ levels, rivals, ...look }: BookSideProps) {
  const place = useRef<HTMLDivElement>(null);
  const rows = useRowsThatFit(place, ROW_HEIGHT);
  const shown = levels.slice(0, rows);
  const largest = largestOf([...shown, ...rivals.slice(0, rows)]);
  return (
    <div ref={place} className="flex min-h-0 flex-1">
      <ol
        dir="ltr"
        className={`flex min-w-0 flex-1 tabular-nums ${look.side === 'ask' ? 'flex-col-reverse' : 'flex-col'}`}
      >
        {Array.from({ length: rows }, (_, index) => (
          // A level has no other identity than its place: the best, the second best …
          // biome-ignore lint/suspicious/noArrayIndexKey: see above
          <li key={index} className="flex h-7 min-h-0">
            <BookLevel {...look} level={shown[index]} largest={largest} layout="column" />
          </li>
        ))}
      </ol>
    </div>
  );
}

/** How many rows of at least this height, in pixels, the element has room for. */
function useRowsThatFit(element: RefObject<HTMLElement | null>, rowHeight: number): number {
  const [rows, setRows] = useState(0);
  useLayoutEffect(() => {
    const { current } = element;
    if (!current) return;
    const measure = () => setRows(Math.floor(current.clientHeight / rowHeight));
    const sizes = new ResizeObserver(measure);
    sizes.observe(current);
    measure();
    return () => sizes.disconnect();
  }, [element, rowHeight]);
  return rows;
}
