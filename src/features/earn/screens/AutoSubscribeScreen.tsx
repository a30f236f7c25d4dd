import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { coinLabel } from '@/data/assets/display';
import { type AutoSubscription, earnQueries, isOnForAllCoins } from '@/data/earn';
import { useCoin } from '@/data/markets';
import { usePage } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { SearchField } from '@/ui-kit/SearchField/SearchField';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { Switch } from '@/ui-kit/Switch/Switch';
import { useSwitchAutoSubscribe } from '../automatic/useSwitchAutoSubscribe';
import { useRequireConsent } from '../consent/useRequireConsent';
import { formatEarnRate } from '../products/formatEarnRate';

/**
 * Switches for auto-subscribe, which moves idle coins from the spot account into flexible products.
 */
export function AutoSubscribeScreen() {
  const t = useText();
  const { close } = usePage();
  useRequireConsent(close);
  return (
    <PageFrame
      bar={<NavigationBar title={t('assets_autoSubscribeManageTitle')} />}
      onRefresh={useReloadVisibleData()}
    >
      <LoadState
        of={useQuery(earnQueries.autoSubscription)}
        isEmpty={() => false}
        loading={<RowListSkeleton />}
      >
        {(state) => <CoinSwitches state={state} />}
      </LoadState>
    </PageFrame>
  );
}

const COLUMNS = 'grid grid-cols-[1fr_1fr_auto] items-center gap-3';

function CoinSwitches({ state }: { readonly state: AutoSubscription }) {
  const t = useText();
  const [search, setSearch] = useState('');
  const { change, isBusy } = useSwitchAutoSubscribe();
  const query = search.trim().toUpperCase();
  const coins = state.symbols
    .map((coin) => ({ ...coin, name: coinLabel(coin.symbol) }))
    .filter(({ name }) => name.toUpperCase().includes(query))
    .toSorted((one, other) => (one.name < other.name ? -1 : 1));
  return (
    <div className="space-y-2 pb-4">
      <SwitchRow
        title={t('assets_manageAllCoins')}
        checked={isOnForAllCoins(state)}
        disabled={isBusy}
        onChange={(isOn) => change({ isOn })}
        className=""
      />
      <SearchField value={search} onChange={setSearch} />
      <div className={`pt-3 text-12 text-secondary ${COLUMNS}`}>
        <span>{t('assets_coin')}</span>
        <span className="text-end">{t('assets_expectedAnnualizedReturn')}</span>
        <span className="max-w-20 text-end">{t('assets_autoSubscribe')}</span>
      </div>
      {coins.map(({ symbol, name, annualRate, enabled }) => (
        <div key={symbol} className={`min-h-13 ${COLUMNS}`}>
          <CoinName coin={symbol} />
          <bdi className="text-end text-14 tabular-nums">{formatEarnRate(annualRate, 2)}</bdi>
          <span className="flex w-14 justify-end">
            <Switch
              label={`${t('assets_autoSubscribe')} ${name}`}
              checked={enabled}
              disabled={isBusy}
              onChange={(isOn) => change({ coin: symbol, isOn })}
            />
          </span>
        </div>
      ))}
      {coins.length === 0 && <EmptyState className="py-12" />}
    </div>
  );
}

function CoinName({ coin }: { readonly coin: string }) {
  const info = useCoin(coin);
  return (
    <span className="flex min-w-0 items-center gap-2 font-medium text-14">
      <CoinIcon coin={coin} source={info?.icon} />
      <span className="truncate">{info?.showName || coin}</span>
    </span>
  );
}
