import type { Listed } from '@/data/markets';
import { Tag } from '@/ui-kit/Tag/Tag';
import { SymbolIcon, SymbolName } from '../symbols/SymbolName';
import { ColourMark } from './ColourMark';
import {
  RowChange,
  RowChangeAndLine,
  RowPrice,
  RowPriceWithValue,
  RowTurnover,
} from './RowFigures';

export interface MarketRowLook extends Listed {
  /** Stands in place of the turnover: the name of a company. */
  readonly note?: string;
  /** What the exchange says of the symbol, in a word. */
  readonly badge?: string;
  /** Without the price in the user's own currency, for lists to choose from. */
  readonly compact?: boolean;
  /** Its menu leads to the trade page, also in a list to choose from. */
  readonly offersTrading?: boolean;
  /** With the way that the price has gone in the last day. */
  readonly lined?: boolean;
  /** Among favourites alone the star says nothing. */
  readonly unmarked?: boolean;
  /** Among new ones alone "NEW" says nothing. */
  readonly amongNew?: boolean;
}

interface MarketRowContentProps extends MarketRowLook {
  readonly hasSign: boolean;
}

/** What a market row shows, without being one: the same stands in menus and previews. */
export function MarketRowContent({
  market,
  symbol,
  note,
  badge,
  compact = false,
  lined = false,
  unmarked = false,
  amongNew = false,
  hasSign,
}: MarketRowContentProps) {
  const Price = compact ? RowPrice : RowPriceWithValue;
  const Change = lined ? RowChangeAndLine : RowChange;
  return (
    <>
      {hasSign && <SymbolIcon market={market} symbol={symbol} size={32} />}
      <span className="min-w-0 flex-1">
        <SymbolName
          badges
          amongNew={amongNew}
          market={market}
          symbol={symbol}
          className="text-14"
        />
        <span className="mt-0.5 flex h-4 items-center gap-1 text-11 text-tertiary tabular-nums">
          {!unmarked && <ColourMark market={market} symbol={symbol} />}
          {note ? (
            <span className="truncate">{note}</span>
          ) : (
            <RowTurnover market={market} symbol={symbol} dashed={lined} />
          )}
          {badge && <Tag>{badge}</Tag>}
        </span>
      </span>
      <Price market={market} symbol={symbol} />
      <Change market={market} symbol={symbol} />
    </>
  );
}
