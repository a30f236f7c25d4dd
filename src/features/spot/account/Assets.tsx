import { useState } from 'react';
import { type CoinBalance, useSpotBalances } from '@/data/assets/accounts';
import { tradedCoin, useSymbol } from '@/data/markets';
import { useSpotSymbol } from '@/data/spot';
import { toDecimalOrZero } from '@/lib/decimal';
import { useText } from '@/texts';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import { AssetCard } from './AssetCard';

const byValue = (first: CoinBalance, second: CoinBalance) =>
  toDecimalOrZero(second.btcValuatin).comparedTo(toDecimalOrZero(first.btcValuatin));

const coinOf = ({ coinName }: CoinBalance) => coinName;

/** Lists the coins in the spot account, the most valuable first. */
export function Assets() {
  const t = useText();
  const pair = useSymbol('spot', useSpotSymbol());
  const { data, error, refetch } = useSpotBalances();
  const [isOnlyThisPair, setOnlyThisPair] = useState(false);
  const balances = Object.values(data?.allCoinMap ?? {})
    .filter(({ coinName, totalBalance }) =>
      isOnlyThisPair && pair
        ? coinName === tradedCoin(pair) || coinName === pair.quote
        : toDecimalOrZero(totalBalance).gt(0),
    )
    .sort(byValue);
  return (
    <>
      <CheckRow checked={isOnlyThisPair} onChange={setOnlyThisPair}>
        {t('trade_onlyShowAsset')}
      </CheckRow>
      <LoadState
        of={{ data: data && balances, error, refetch }}
        loading={<CardListSkeleton cards={2} className="py-3" />}
      >
        {(loadedBalances) => (
          <VirtualList
            items={loadedBalances}
            idOf={coinOf}
            rowHeight={170}
            gap={12}
            renderItem={(balance) => <AssetCard balance={balance} />}
          />
        )}
      </LoadState>
    </>
  );
}
