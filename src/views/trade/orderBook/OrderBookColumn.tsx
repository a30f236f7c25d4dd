import { type ReactNode, useRef } from 'react';
import { type Listed, useOrderBook, useSymbol } from '@/data/markets';
import { useText } from '@/texts';
import { BookSide, type BookSideProps } from './BookSide';
import { type BookSides, BookSidesButton } from './BookSidesButton';
import { BuyShareBar } from './BuyShareBar';
import { DepthStepButton } from './DepthStepButton';
import type { DepthStep } from './useDepthStep';
import { useRowsThatFit } from './useRowsThatFit';

const ROW_HEIGHT = 20;

interface OrderBookColumnProps extends Listed {
  readonly depthStep: DepthStep;
  readonly sides: BookSides;
  readonly onSidesChange: (sides: BookSides) => void;
  readonly ownPrices: ReadonlySet<string>;
  readonly onPick: (price: string) => void;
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
  children,
  ...pick
}: OrderBookColumnProps) {
  const { step } = depthStep;
  const known = useSymbol(market, symbol);
  const book = useOrderBook(market, symbol, step);
  if (!known) return null;
  const look = { ...pick, known, step };
  return (
    <div className="flex h-full flex-col gap-1.5 text-11">
      <ColumnTitles base={known.base} quote={known.quote} />
      {sides !== 'bids' && <FittingSide {...look} levels={book?.asks ?? []} side="ask" upwards />}
      {children}
      {sides !== 'asks' && <FittingSide {...look} levels={book?.bids ?? []} side="bid" />}
      <BuyShareBar book={book} />
      <div className="flex items-center gap-2">
        <DepthStepButton {...depthStep} />
        <BookSidesButton sides={sides} onChange={onSidesChange} />
      </div>
    </div>
  );
}

function ColumnTitles({ base, quote }: { readonly base: string; readonly quote: string }) {
  const t = useText();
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

function FittingSide(side: Omit<BookSideProps, 'rows'>) {
  const place = useRef<HTMLDivElement>(null);
  const rows = useRowsThatFit(place, ROW_HEIGHT);
  return (
    <div ref={place} className="flex min-h-0 flex-1">
      <BookSide {...side} rows={rows} priceFirst />
    </div>
  );
}
