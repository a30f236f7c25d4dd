import { addRecommendedFavourites } from '@/data/markets/favourites';
import {
  isWatchlist,
  itemKey,
  type TabItem,
  type TabListConfig,
  useTabList,
} from '@/data/markets/tabs';
import { go, mainLocation, push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { SignInPrompt } from '@/ui-kit/SignInPrompt/SignInPrompt';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { MarketRow, openChart } from '@/views/markets';
import { MoreLink } from '../MoreLink';

const ROWS = 10;

/** First rows of a market list, with a link to the full list. */
export function HomeMarketList({ list }: { readonly list: TabListConfig }) {
  const { status, items, isRecommended, reload } = useTabList(list);
  if (status === 'guest') {
    return (
      <div className="grid h-77.5 place-items-center">
        <SignInPrompt message={list.loginTip} onSignIn={() => push('/login')} />
      </div>
    );
  }
  const showsFavourites = isWatchlist(list) && !isRecommended;
  const showAll = () => {
    const market = items[0]?.market === 'future' ? 'futures' : 'spot';
    go(mainLocation('market'), { list: showsFavourites ? 'favourites' : market });
  };
  return (
    <LoadState
      of={{ status, items, refresh: reload }}
      loading={<RowListSkeleton rows={ROWS} />}
      empty={<EmptyState text={list.emptyTip || undefined} className="h-77.5" />}
    >
      {(rows) => (
        <>
          {rows.map((item) => (
            <MarketRow
              showsCurve
              hidesStar={showsFavourites}
              key={itemKey(item)}
              market={item.market}
              symbol={item.symbol}
              badge={item.badge}
              onClick={() => openChart(item)}
            />
          ))}
          {isRecommended && <AddAllButton items={rows} />}
          <MoreLink onClick={showAll} />
        </>
      )}
    </LoadState>
  );
}

/** For users without favourites: adds all listed symbols to their favourites. */
function AddAllButton({ items }: { readonly items: readonly TabItem[] }) {
  const t = useText();
  const { isBusy, run } = useBusy({ blocksPage: false });
  return (
    <div className="px-4 pt-2">
      <Button
        kind="tonal"
        label={t('market_addOptional')}
        loading={isBusy}
        onClick={() => run(() => addRecommendedFavourites(items))}
      />
    </div>
  );
}
