import { useQuery } from '@tanstack/react-query';
import { Funnel } from 'lucide-react';
import { useState } from 'react';
import { balanceQueries, type CoinHoldings } from '@/data/assets/accounts';
import { useCoinLabel } from '@/data/assets/display';
import { type EarnProduct, earnQueries } from '@/data/earn';
import { toDecimalOrZero } from '@/lib/decimal';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { findBestProduct } from '../products/findBestProduct';
import { chooseProductFilter } from './chooseProductFilter';
import {
  type EarnProductFilter,
  formatRateRange,
  groupProducts,
  NO_PRODUCT_FILTER,
  type ProductGroup,
} from './groupProducts';

/** Earn products grouped by coin, with a filter. */
export function ProductGroups() {
  const t = useText();
  const products = useQuery(earnQueries.products);
  const [filter, setFilter] = useState(NO_PRODUCT_FILTER);
  const changeFilter = async () => {
    const selected = await chooseProductFilter({ current: filter, products: products.data ?? [] });
    if (selected) setFilter(selected);
  };
  const isFiltered = filter.showsOnlyHeld || filter.coin !== '' || filter.type !== 'all';
  return (
    <section className="px-4 pt-5">
      <div className="flex items-center justify-between">
        <h2 className="font-bold text-16">{t('assets_hotProducts')}</h2>
        <IconButton
          icon={Funnel}
          label={t('assets_select')}
          aria-pressed={isFiltered}
          onClick={changeFilter}
          className={`-me-1.5 ${isFiltered ? 'text-accent' : ''}`}
        />
      </div>
      <div className="mt-3 grid grid-cols-3 gap-2 text-12 text-secondary">
        <span>{t('assets_coin')}</span>
        <span className="text-center">{t('assets_estimatedAnnualizedYield')}</span>
      </div>
      <LoadState of={products} loading={<RowListSkeleton />}>
        {(list) =>
          filter.showsOnlyHeld ? (
            <HeldGroups products={list} filter={filter} />
          ) : (
            <Groups groups={groupProducts(list, filter, NO_COINS)} />
          )
        }
      </LoadState>
    </section>
  );
}

const NO_COINS: ReadonlySet<string> = new Set();

const heldCoins = ({ allCoinMap }: CoinHoldings): ReadonlySet<string> =>
  new Set(
    Object.values(allCoinMap)
      .filter(({ totalBalance, normalBalance }) =>
        [totalBalance, normalBalance].some((amount) => toDecimalOrZero(amount).gt(0)),
      )
      .map(({ coinName }) => coinName),
  );

interface HeldGroupsProps {
  readonly products: readonly EarnProduct[];
  readonly filter: EarnProductFilter;
}

/** Shows only coins that the user holds, so it loads the balances first. */
const HeldGroups = ({ products, filter }: HeldGroupsProps) => (
  <LoadState of={useQuery(balanceQueries.allAccounts)} loading={<RowListSkeleton />}>
    {(account) => <Groups groups={groupProducts(products, filter, heldCoins(account))} />}
  </LoadState>
);

function Groups({ groups }: { readonly groups: readonly ProductGroup[] }) {
  if (groups.length === 0) return <EmptyState className="py-12" />;
  return groups.map((group) => <GroupRow key={group.coin} group={group} />);
}

function GroupRow({ group }: { readonly group: ProductGroup }) {
  const t = useText();
  const { coin, products } = group;
  const name = useCoinLabel(coin);
  const best = findBestProduct(products);
  return (
    <div className="grid min-h-14 grid-cols-3 items-center gap-2">
      <span className="flex min-w-0 items-center gap-2 font-medium text-14">
        <CoinIcon coin={coin} source={products[0]?.icon} />
        <span className="truncate">{name}</span>
      </span>
      <bdi className="whitespace-nowrap text-center font-medium text-12 text-rise tabular-nums">
        {formatRateRange(group)}
      </bdi>
      <Button
        kind="tonal"
        size="extraSmall"
        fit="loose"
        className="justify-self-end"
        label={t('assets_subscribe')}
        aria-label={`${t('assets_subscribe')} ${name}`}
        onClick={best && (() => push('/earnSubscribeScreen', { productId: best.id }))}
      />
    </div>
  );
}
