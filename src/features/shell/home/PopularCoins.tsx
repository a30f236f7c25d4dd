import { reloadSymbols, useMarketList } from '@/data/markets';
import { go, mainLocation } from '@/navigation';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { MarketRow } from '@/views/market';

/** The first few of the coins that the exchange recommends. */
export function PopularCoins({ count }: { readonly count: number }) {
  const { status, symbols } = useMarketList({
    market: 'spot',
    source: 'recommended',
    limit: count,
  });
  return (
    <LoadState
      of={{ status, items: symbols, refresh: () => reloadSymbols('spot') }}
      loading={<RowListSkeleton rows={count} />}
    >
      {(listed) =>
        listed.map((symbol) => (
          <MarketRow
            key={symbol}
            market="spot"
            symbol={symbol}
            onClick={() => go(mainLocation('spot'), { symbol })}
          />
        ))
      }
    </LoadState>
  );
}
