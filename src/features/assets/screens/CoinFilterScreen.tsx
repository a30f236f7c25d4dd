/*
 * Two screens, one for the spot and one for the futures account, list coins so that the user can
 * pick one for a record filter. Each screen reads its account's balances, maps them to `CoinEntry`
 * pairs and hands them to `CoinOptionList` together with the query's error and refetch function.
 * The list narrows the entries by the search text and closes the page with the tapped coin as its
 * result. Nothing is stored here except the search text, so the caller decides what to do with the
 * coin.
 */
import { useState } from 'react';
import { allCoinBalances, useFuturesAssets, useSpotBalances } from '@/data/assets/accounts';
import { coinLabel, useCoinLabel } from '@/data/assets/display';
import { useCoin, useCoins } from '@/data/markets';
import { type ScreenProps, usePage } from '@/navigation';
import { useText } from '@/texts';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { SearchField } from '@/ui-kit/SearchField/SearchField';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';

interface CoinEntry {
  readonly coin: string;
  /**
   * Second line of the row. It is displayed but not searched.
   */
  readonly note: string;
}

interface CoinOptionListProps {
  /** Result of the query that loads the account's coins. */
  readonly coins: {
    /**
     * Undefined as long as the query has no data. An empty array means that the account was read
     * and has no coins to list.
     */
    readonly data: readonly CoinEntry[] | undefined;
    readonly error: Error | null;
    readonly refetch: () => unknown;
  };
  /**
   * Coin to highlight. A value that matches no entry leaves the list without a highlighted row.
   */
  readonly selected: string;
}

/**
 * The coin doubles as the row's id, so two entries with the same coin would share one id.
 */
const coinOf = ({ coin }: CoinEntry) => coin;

/** Lets the user choose the coin by which a list of records is filtered. */
function CoinOptionList({ coins, selected }: CoinOptionListProps) {
  const t = useText();
  // Both screens render this list, so the type names both routes. The argument of `close` must fit
  // either of them.
  const { close } = usePage<'/dwFilterSearchScreen' | '/dwFuturesFilterSearchScreen'>();
  const [search, setSearch] = useState('');
  // Trimmed and in lower case, like the label it is compared with: " Eth " becomes "eth". Blank
  // input becomes an empty string, which any label includes, so the full list is displayed.
  const searchText = search.trim().toLowerCase();
  return (
    <PageFrame bar={<NavigationBar title={t('assets_coinList')} />} padding="none" scroll={false}>
      <div className="px-4 pt-1 pb-3">
        <SearchField value={search} onChange={setSearch} />
      </div>
      <LoadState of={coins} loading={<RowListSkeleton />}>
        {(entries) => {
          // Matches the label that the user sees instead of the raw `coin`, which can differ from
          // it. The result that goes back to the caller is still `entry.coin`.
          const found = entries.filter(({ coin }) =>
            coinLabel(coin).toLowerCase().includes(searchText),
          );
          if (found.length === 0) return <EmptyState picture="search" className="py-16" />;
          return (
            <div className="page-scroller min-h-0 flex-1 overflow-y-auto overscroll-contain pb-[max(16px,var(--inset-bottom))]">
              <VirtualList
                items={found}
                idOf={coinOf}
                rowHeight={60}
                renderItem={(entry) => (
                  <CoinOption
                    {...entry}
                    isSelected={entry.coin === selected}
                    onClick={() => close(entry.coin)}
                  />
                )}
              />
            </div>
          );
        }}
      </LoadState>
    </PageFrame>
  );
}

interface CoinOptionProps extends CoinEntry {
  readonly isSelected: boolean;
  readonly onClick: () => void;
}

function CoinOption({ coin, note, isSelected, onClick }: CoinOptionProps) {
  // Undefined if the coin has no market data. `CoinIcon` also receives the coin itself.
  const icon = useCoin(coin)?.icon;
  return (
    <PressableSurface
      aria-pressed={isSelected}
      onClick={onClick}
      className={`flex min-h-15 w-full items-center gap-3 px-4 text-start ${isSelected ? 'bg-highlight' : ''}`}
    >
      <CoinIcon coin={coin} source={icon} size={28} />
      <span className="min-w-0">
        <span className="block font-medium text-14">{useCoinLabel(coin)}</span>
        <span className="mt-0.5 block truncate text-12 text-secondary">{note}</span>
      </span>
    </PressableSurface>
  );
}

export function SpotCoinFilterScreen({ selectCoin }: ScreenProps<'/dwFilterSearchScreen'>) {
  const { data, error, refetch } = useSpotBalances();
  const listedCoins = useCoins();
  // Stays undefined until the balances have loaded. Mapping to an empty array instead would look
  // like an account without coins.
  const coins =
    data &&
    allCoinBalances(data, listedCoins).map(({ coinName, fullName }) => ({
      coin: coinName,
      note: fullName,
    }));
  return <CoinOptionList coins={{ data: coins, error, refetch }} selected={selectCoin} />;
}

export function FuturesCoinFilterScreen({
  selectCoin,
}: ScreenProps<'/dwFuturesFilterSearchScreen'>) {
  const { data, error, refetch } = useFuturesAssets();
  // The note falls back with `||` instead of `??`, so an empty full name is replaced by the symbol
  // too.
  const coins = data?.accountList.map(({ symbol, coinFullName }) => ({
    coin: symbol,
    note: coinFullName || symbol,
  }));
  return <CoinOptionList coins={{ data: coins, error, refetch }} selected={selectCoin} />;
}
