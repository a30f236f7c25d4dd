import { useState } from 'react';
import { type Listed, useOrderBook, useSymbol } from '@/data/markets';
import { useText } from '@/texts';
import { DropdownSelector } from '@/ui-kit/DropdownSelector/DropdownSelector';
import { TableSkeleton } from '@/ui-kit/Skeleton/TableSkeleton';
import { BookSideButtons } from './BookSideButtons';
import { type BookSides, useBookSides } from './bookSides';
import { OrderBookRows } from './OrderBookRows';

/** The live order book, merged to the price step that is chosen here. */
export function OrderBookPanel({ market, symbol }: Listed) {
  const t = useText();
  const sides = useBookSides();
  const known = useSymbol(market, symbol);
  const steps = known?.depthSteps ?? [];
  const [chosen, setChosen] = useState(0);
  const step = steps[chosen] ?? steps[0] ?? '';
  const book = useOrderBook(market, symbol, step);
  const coins = known ?? { base: '', quote: '' };
  return (
    <div className="pt-2 pb-4">
      <div className="flex h-8 items-center justify-between">
        <BookSideButtons />
        <DropdownSelector
          title={t('market_depthStep')}
          options={steps}
          selected={chosen}
          onSelect={setChosen}
        />
      </div>
      <BookHeader sides={sides} {...coins} />
      {book && known ? (
        <OrderBookRows book={book} sides={sides} step={step} known={known} />
      ) : (
        <TableSkeleton />
      )}
    </div>
  );
}

interface BookHeaderProps {
  readonly sides: BookSides;
  readonly base: string;
  readonly quote: string;
}

function BookHeader({ sides, base, quote }: BookHeaderProps) {
  const t = useText();
  const quantity = <span className="truncate">{`${t('market_quantity')} (${base})`}</span>;
  return (
    <div className="flex h-8 items-center justify-between gap-2 text-11 text-tertiary">
      {quantity}
      <span className="truncate">{`${t('market_price')} (${quote})`}</span>
      {sides === 'both' && quantity}
    </div>
  );
}
