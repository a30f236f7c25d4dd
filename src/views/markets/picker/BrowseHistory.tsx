/*
 * Opens a sheet with the visited symbols and resolves to the one that is tapped. The records are
 * read once, filtered by market and by the current symbol tables, then grouped into a section for
 * each day. A pick carries the quote and tag stored with its record, so the caller learns in which
 * list the symbol was found.
 */
import { use, useState } from 'react';
import { browseHistory, groupByDay, type MarketType, useSymbolTable } from '@/data/markets';
import { l10nTranslate, useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { MarketRow } from '../rows/MarketRow';
import { OffersTradingContext } from './OffersTradingContext';
import type { SymbolPick } from './SymbolPick';

/** Lets the user choose one of the symbols that they visited last, limited to `markets`. */
export const chooseFromHistory = (markets: readonly MarketType[], offersTrading: boolean) =>
  openSheet<SymbolPick>({
    title: l10nTranslate('market_browseRecord'),
    padding: 'none',
    // The caller hands over the context's value as an argument, because a plain function can't
    // read a context. It is provided again here for the rows.
    content: (close) => (
      <OffersTradingContext value={offersTrading}>
        <BrowseHistory markets={markets} onChoose={close} />
      </OffersTradingContext>
    ),
  });

interface BrowseHistoryProps {
  readonly markets: readonly MarketType[];
  readonly onChoose: (pick: SymbolPick) => void;
}

/**
 * Recently visited symbols, grouped by day. Leaves out those that the exchange has delisted since.
 */
function BrowseHistory({ markets, onChoose }: BrowseHistoryProps) {
  const t = useText();
  const offersTrading = use(OffersTradingContext);
  // Passing the function itself makes React call it on the first render only, so the list doesn't
  // change while the sheet is open.
  const [history] = useState(browseHistory);
  // Both tables are read even if `markets` names one, as hooks can't be called conditionally.
  const tables = {
    spot: useSymbolTable('spot', (table) => table),
    future: useSymbolTable('future', (table) => table),
  };
  const days = groupByDay(
    history.filter(({ symbolType, symbol }) => {
      // A symbol missing from a table counts as delisted only once that table is ready. Without
      // this check the history would lose records while the symbols load.
      const { status, bySymbol } = tables[symbolType];
      return markets.includes(symbolType) && (status !== 'ready' || bySymbol.has(symbol));
    }),
  );
  const names: Record<string, string> = {
    today: t('market_today'),
    yesterday: t('market_yesterday'),
  };
  if (days.length === 0) return <EmptyState text={t('trade_noData')} />;
  return days.map(({ day, records }) => (
    <section key={day}>
      <h3 className="px-4 pt-3 pb-1 text-12 text-tertiary">{names[day] ?? day}</h3>
      {records.map(({ symbolType: market, symbol, quote, tag }) => (
        <MarketRow
          key={`${market} ${symbol} ${quote} ${tag}`}
          compact
          offersTrading={offersTrading}
          market={market}
          symbol={symbol}
          onClick={() => onChoose({ market, symbol, quote, tag })}
        />
      ))}
    </section>
  ));
}
