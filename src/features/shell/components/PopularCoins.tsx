import { useMarketList } from '@/data/markets';
import { go, mainLocation } from '@/navigation';
import { MarketRow } from '@/views/market';
import { PriceListState } from './PriceListState';

/** The first few of the coins that the exchange recommends. */
export function PopularCoins({ count }: { readonly count: number }) {
  const { status, symbols } = useMarketList({
    market: 'spot',
    source: 'recommended',
    limit: count,
  });
  if (symbols.length === 0) return <PriceListState market="spot" status={status} />;
  return symbols.map((symbol) => (
    <MarketRow
      key={symbol}
      market="spot"
      symbol={symbol}
      onClick={() => go(mainLocation('spot'), { symbol })}
    />
  ));
}
