/*
 * Shows the symbols of one market either as tabs by quote coin or, while there is a keyword, as a
 * single list of results. Both ways end in the same `onChoose`, but only a pick from a tab names a
 * quote coin.
 */
import { useState } from 'react';
import { type MarketType, marketListKey, useMarketList, useQuoteCoins } from '@/data/markets';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { SymbolList } from '../lists/SymbolList';
import type { SymbolPick } from './SymbolPick';
import { TagLists } from './TagLists';

interface QuoteListsProps {
  readonly market: MarketType;
  readonly firstQuote: string;
  readonly keyword: string;
  readonly onChoose: (pick: SymbolPick) => void;
}

/** Symbols of one market, with a tab for each quote coin. A search covers the whole market. */
export function QuoteLists({ market, firstQuote, keyword, onChoose }: QuoteListsProps) {
  const quotes = useQuoteCoins(market);
  // `firstQuote` counts only on the first render. The chosen tab is kept here, above the switch to
  // the search results, so it is still selected when the search is cleared.
  const [quote, setQuote] = useState(firstQuote);
  // A keyword of spaces only counts as no search and leaves the tabs in place.
  if (keyword.trim()) {
    return <FoundSymbols market={market} keyword={keyword} onChoose={onChoose} />;
  }
  return (
    <div className="flex h-full flex-col">
      <Tabs
        tabs={quotes.map((coin) => ({ value: coin, label: coin }))}
        value={quote}
        onChange={setQuote}
      >
        <div className="pt-2">
          <TabBar kind="pill" size="small" />
        </div>
        <TabPages>
          {(coin) => <TagLists market={market} quote={coin} onChoose={onChoose} />}
        </TabPages>
      </Tabs>
    </div>
  );
}

type FoundSymbolsProps = Omit<QuoteListsProps, 'firstQuote'>;

/**
 * A component of its own, so that the hook for the search runs only while there is a keyword: it
 * couldn't be called after a condition in `QuoteLists`.
 */
function FoundSymbols({ market, keyword, onChoose }: FoundSymbolsProps) {
  const query = { market, source: 'search' } as const;
  const list = useMarketList(query, keyword);
  return (
    <SymbolList
      market={market}
      list={list}
      listKey={marketListKey(query)}
      onChoose={(symbol) => onChoose({ market, symbol, quote: '', tag: '' })}
    />
  );
}
