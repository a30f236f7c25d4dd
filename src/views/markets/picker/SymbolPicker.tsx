/*
 * Lets the user find a symbol through tabs, a search or the history, and reports the choice
 * through one callback. The keyword is held above the tabs, so it stays when the user switches
 * between them and filters whichever is visible. Market tabs hand over to the lists by quote coin,
 * while the favourites are listed right here. The history opens as a sheet of its own, and its
 * result goes to the same callback as a tap on a row.
 */
import { History } from 'lucide-react';
import { use, useState } from 'react';
import {
  type MarketType,
  marketListKey,
  quoteCoinOf,
  reloadSymbols,
  type SymbolRef,
} from '@/data/markets';
import { reloadFavourites, useFavouriteList } from '@/data/markets/favourites';
import { push } from '@/navigation';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { SearchField } from '@/ui-kit/SearchField/SearchField';
import { SignInPrompt } from '@/ui-kit/SignInPrompt/SignInPrompt';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { SymbolList } from '../lists/SymbolList';
import { chooseFromHistory } from './BrowseHistory';
import { OffersTradingContext } from './OffersTradingContext';
import { QuoteLists } from './QuoteLists';
import { FAVOURITES_TAG, type SymbolPick } from './SymbolPick';

interface SymbolPickerProps extends SymbolRef {
  readonly quote?: string;
  /**
   * Leaves out the tab of the other market, and its records in the history too.
   */
  readonly onlyThisMarket?: boolean;
  readonly onChoose: (pick: SymbolPick) => void;
}

/** Favourites and both markets in tabs, with a common search field. */
export function SymbolPicker({
  market,
  symbol,
  quote,
  onlyThisMarket = false,
  onChoose,
}: SymbolPickerProps) {
  const t = useText();
  const [keyword, setKeyword] = useState('');
  const [tab, setTab] = useState<'favourites' | MarketType>(market);
  // `||` instead of `??`, because picks from the favourites or a search have an empty quote. For
  // those the quote coin of the symbol itself decides which tab is opened.
  const firstQuote = quote || quoteCoinOf(market, symbol);
  const markets: readonly MarketType[] = onlyThisMarket ? [market] : ['future', 'spot'];
  const names = { future: t('market_futures'), spot: t('market_spot') };
  const offersTrading = use(OffersTradingContext);
  const openHistory = async () => {
    const pick = await chooseFromHistory(markets, offersTrading);
    // Closing the sheet without a choice must not reach the caller, which expects a symbol.
    if (pick) onChoose(pick);
  };
  return (
    <>
      <div className="px-4 pb-1">
        <SearchField value={keyword} onChange={setKeyword} />
      </div>
      <Tabs
        tabs={[
          { value: 'favourites', label: t('market_favorites') },
          ...markets.map((value) => ({ value, label: names[value] })),
        ]}
        value={tab}
        onChange={setTab}
      >
        <div className="border-b">
          <TabBar
            trailing={
              <IconButton
                icon={History}
                label={t('market_browseRecord')}
                onClick={openHistory}
                className="me-3 text-secondary"
              />
            }
          />
        </div>
        <TabPages<typeof tab>>
          {(visibleTab) =>
            visibleTab === 'favourites' ? (
              <FavouriteSymbols market={market} keyword={keyword} onChoose={onChoose} />
            ) : (
              <QuoteLists
                market={visibleTab}
                firstQuote={firstQuote}
                keyword={keyword}
                onChoose={onChoose}
              />
            )
          }
        </TabPages>
      </Tabs>
    </>
  );
}

interface FavouriteSymbolsProps {
  readonly market: MarketType;
  readonly keyword: string;
  readonly onChoose: (pick: SymbolPick) => void;
}

/**
 * Lists the favourites of the market that the picker was opened for, even after the user has
 * looked at the tab of the other one.
 */
function FavouriteSymbols({ market, keyword, onChoose }: FavouriteSymbolsProps) {
  const list = useFavouriteList(market, keyword);
  // The list's hook has to stay above this return: signing in while the prompt is shown would
  // otherwise change the number of hooks between two renders.
  if (!useIsSignedIn()) return <SignInPrompt onSignIn={() => push('/login')} />;
  return (
    <SymbolList
      market={market}
      list={list}
      listKey={marketListKey({ market })}
      onChoose={(symbol) => onChoose({ market, symbol, quote: '', tag: FAVOURITES_TAG })}
      onRefresh={async () => {
        // Both requests run at the same time. The symbols are reloaded too, as the rows show data
        // of the market and not just the stored favourites.
        const areLoaded = await Promise.all([reloadFavourites(market), reloadSymbols(market)]);
        // One failure makes the whole refresh count as failed: true and false give false.
        return areLoaded.every(Boolean);
      }}
    />
  );
}
