import { useQuery } from '@tanstack/react-query';
import type { KnownAddress } from '@/data/addressBook';
import { coinOfNetworkQuery } from '@/data/networks';
import { retryUntilLoaded } from '@/net/http';

/**
 * Returns the coin of a saved address. If the address only has a network, the coin is looked up in
 * the list of networks; it is "" until that is loaded.
 */
export function useCoinOfAddress(saved: Pick<KnownAddress, 'coin' | 'symbol'> | null): string {
  const network = saved?.coin === '' ? saved.symbol.trim() : '';
  const { data = '' } = useQuery({
    ...coinOfNetworkQuery(network),
    ...retryUntilLoaded,
    enabled: network !== '',
  });
  return saved?.coin || data;
}
