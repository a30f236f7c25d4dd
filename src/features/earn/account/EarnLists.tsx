/*
 * Shows the user's earn positions and the products on offer in tabs. Each selection is stored as
 * the user's wish and checked against the tabs that exist at each render, so data that changes
 * later can't leave a missing tab selected. Positions are divided further by product type, while
 * the list of products contains flexible ones only.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { type EarnPosition, type EarnProductType, earnQueries } from '@/data/earn';
import { keyInList } from '@/lib/read';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { PRODUCT_TYPE_LABELS } from '@/views/earn';
import { HotProductCard } from '../products/HotProductCard';
import { PositionCard } from './PositionCard';

type List = 'positions' | 'hot';
/**
 * Also sets the order of the tabs, and thereby which type is shown first.
 */
const KINDS: readonly EarnProductType[] = ['FLEXIBLE', 'FIXED'];

/**
 * Tabs with the user's positions, if there are any, and the flexible products on offer. Without
 * `isOffered`, earn isn't available to the user, so only their positions are shown.
 */
export function EarnLists({ isOffered }: { readonly isOffered: boolean }) {
  const t = useText();
  const positions = useQuery(earnQueries.positions);
  // Null until the user chooses a tab; the first one is shown until then.
  const [selected, setSelected] = useState<List | null>(null);
  // Waits because the tabs depend on whether there are positions. Otherwise, the first tab could
  // change once they load.
  if (positions.isPending) return <CardListSkeleton rows={1} />;
  // Only a list known to be empty removes the positions tab. If the request fails, `data` is
  // undefined and the tab stays, so that `LoadState` can deal with the error.
  const allTabs: readonly List[] = positions.data?.length === 0 ? ['hot'] : ['positions', 'hot'];
  const tabs = isOffered ? allTabs : (['positions'] as const);
  // If the user selected 'positions' and a reload returns an empty list, the tabs become just
  // 'hot', and that one is shown instead.
  const tab = selected && tabs.includes(selected) ? selected : (tabs[0] ?? 'hot');
  const labels = { positions: t('assets_positions'), hot: t('assets_hotProducts') };
  return (
    <>
      <div className="pt-4">
        <TabRow
          tabs={tabs.map((value) => ({ value, label: labels[value] }))}
          value={tab}
          onChange={setSelected}
        />
      </div>
      {tab === 'hot' && <HotProducts />}
      {tab === 'positions' && (
        <LoadState of={positions}>{(list) => <Positions positions={list} />}</LoadState>
      )}
    </>
  );
}

/** Lists positions of an unknown type as flexible, so that users see all of their money. */
const kindOf = ({ productType }: EarnPosition): EarnProductType => productType ?? 'FLEXIBLE';

function Positions({ positions }: { readonly positions: readonly EarnPosition[] }) {
  const t = useText();
  // Offers only types that occur. Two fixed positions and none of another type give just the
  // 'FIXED' tab.
  const kinds = KINDS.filter((kind) => positions.some((position) => kindOf(position) === kind));
  const [selected, setSelected] = useState<EarnProductType | null>(null);
  // An empty list has no types, so 'FLEXIBLE' is used and no cards follow.
  const kind = selected && kinds.includes(selected) ? selected : (kinds[0] ?? 'FLEXIBLE');
  return (
    <div className="space-y-3 py-3">
      <div>
        <TabRow
          kind="pill"
          size="mini"
          tabs={kinds.map((value) => ({ value, label: t(PRODUCT_TYPE_LABELS[value]) }))}
          value={kind}
          onChange={setSelected}
        />
      </div>
      <div className="space-y-3 px-4">
        {positions
          .filter((position) => kindOf(position) === kind)
          .map((position, place) => (
            <PositionCard key={keyInList(position.positionId, place)} position={position} />
          ))}
      </div>
    </div>
  );
}

function HotProducts() {
  const products = useQuery({
    ...earnQueries.products,
    // Filters only what this component receives; the cached result still contains products of
    // other types.
    select: (all) => all.filter(({ productType }) => productType === 'FLEXIBLE'),
  });
  return (
    <div className="space-y-3 px-4 py-3">
      <LoadState of={products} loading={<CardListSkeleton rows={1} />} empty={<EmptyState />}>
        {(list) => list.map((product) => <HotProductCard key={product.id} product={product} />)}
      </LoadState>
    </div>
  );
}
