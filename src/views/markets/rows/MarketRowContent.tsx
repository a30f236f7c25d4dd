import type { SymbolRef } from '@/data/markets';
import { Tag } from '@/ui-kit/Tag/Tag';
import { SymbolIcon, SymbolName } from '../symbols/SymbolName';
import { FavouriteMark } from './FavouriteMark';
import {
  RowChange,
  RowChangeAndCurve,
  RowPrice,
  RowPriceWithValue,
  RowTurnover,
} from './RowFigures';

export interface MarketRowOptions extends SymbolRef {
  /** Text in place of the turnover, such as a company's name. */
  readonly note?: string;
  /** Short label from the exchange. */
  readonly badge?: string;
  /** Hides the price in the user's own currency. For pickers. */
  readonly compact?: boolean;
  /** Whether the long-press menu offers to open the trade page. Default: true unless `compact`. */
  readonly offersTrading?: boolean;
  /** Shows the price curve of the last 24 hours. */
  readonly showsCurve?: boolean;
  /** Hides the star of favourites, for lists that contain nothing else. */
  readonly hidesStar?: boolean;
  /** Hides the "NEW" badge, for lists that only contain new symbols. */
  readonly hidesNewBadge?: boolean;
}

interface MarketRowContentProps extends MarketRowOptions {
  readonly showsIcon: boolean;
}

/** Content of a market row without its button, also used in menus and previews. */
export function MarketRowContent({
  market,
  symbol,
  note,
  badge,
  compact = false,
  showsCurve = false,
  hidesStar = false,
  hidesNewBadge = false,
  showsIcon,
}: MarketRowContentProps) {
  const Price = compact ? RowPrice : RowPriceWithValue;
  const Change = showsCurve ? RowChangeAndCurve : RowChange;
  return (
    <>
      {showsIcon && <SymbolIcon market={market} symbol={symbol} size={32} />}
      <span className="min-w-0 flex-1">
        <SymbolName
          badges
          hidesNewBadge={hidesNewBadge}
          market={market}
          symbol={symbol}
          className="text-14"
        />
        <span className="mt-0.5 flex h-4 items-center gap-1 text-11 text-tertiary tabular-nums">
          {!hidesStar && <FavouriteMark market={market} symbol={symbol} />}
          {note ? (
            <span className="truncate">{note}</span>
          ) : (
            <RowTurnover market={market} symbol={symbol} showsUnknown={showsCurve} />
          )}
          {badge && <Tag>{badge}</Tag>}
        </span>
      </span>
      <Price market={market} symbol={symbol} />
      <Change market={market} symbol={symbol} />
    </>
  );
}
