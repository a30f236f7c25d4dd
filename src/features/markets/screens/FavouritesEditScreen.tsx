/*
 * Lets the user arrange the favourites of two markets, and keeps the changes in drafts until they
 * are confirmed. A change in the editor replaces the draft of its market. At each render, drafts
 * are merged with the latest saved lists, so the editor shows the same list that `finish` sends.
 */
import { useState } from 'react';
import type { MarketType } from '@/data/markets';
import { arrangeFavourites, useFavourites } from '@/data/markets/favourites';
import { push, usePage } from '@/navigation';
import { useText } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { FavouriteEditor } from '../favourites/FavouriteEditor';
import { type FavouritesDraft, mergeWithSaved } from '../favourites/FavouritesDraft';

const MARKETS = ['future', 'spot'] as const;

/** Saves changes only when the user confirms them, and stays open until they are saved. */
export function FavouritesEditScreen() {
  const t = useText();
  const { close } = usePage();
  const [selectedMarket, setSelectedMarket] = useState<MarketType>('future');
  // Both hooks run whichever tab is selected, because `finish` may need the lists of both markets.
  const saved = { spot: useSymbols('spot'), future: useSymbols('future') };
  // A market without an entry is unchanged, and `finish` skips it. `original` is taken anew at
  // each change, because the editor works on a merged list: with an older `original`, a symbol
  // added elsewhere and then removed here would be appended again.
  const [drafts, setDrafts] = useState<Partial<Record<MarketType, FavouritesDraft>>>({});
  const currentSymbols = (market: MarketType) => {
    const draft = drafts[market];
    return draft ? mergeWithSaved(draft, saved[market]) : saved[market];
  };
  const finish = async () => {
    const changed = MARKETS.filter((market) => drafts[market]);
    // Starts the saves of both markets together, without waiting for the first.
    const saving = changed.map((market) => arrangeFavourites(market, currentSymbols(market)));
    const areSaved = await blockPageWhile(Promise.all(saving));
    // `every` is true for an empty array, so the page just closes if nothing was changed. If one
    // of two saves fails, both drafts remain, and the next try sends both markets again.
    if (areSaved.every(Boolean)) close();
  };
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={
        <NavigationBar
          title={t('market_editOptional')}
          trailing={
            <>
              <NavigationBarAction label={t('market_add')} onClick={() => push('/searchScreen')} />
              <NavigationBarAction label={t('market_completed')} onClick={finish} />
            </>
          }
        />
      }
    >
      <Tabs
        tabs={MARKETS.map((value) => ({
          value,
          label: t(value === 'spot' ? 'market_spot' : 'market_futures'),
        }))}
        value={selectedMarket}
        onChange={setSelectedMarket}
      >
        <div className="py-2">
          <TabBar kind="segmented" size="small" />
        </div>
        <TabPages<MarketType>>
          {(market) => (
            <FavouriteEditor
              market={market}
              symbols={currentSymbols(market)}
              onChange={(symbols) =>
                setDrafts((last) => ({ ...last, [market]: { original: saved[market], symbols } }))
              }
            />
          )}
        </TabPages>
      </Tabs>
    </PageFrame>
  );
}

/**
 * Returns a new array at each render, so it isn't suited as a dependency of an effect or memo.
 */
const useSymbols = (market: MarketType): readonly string[] =>
  useFavourites(market).favourites.map(({ symbol }) => symbol);
