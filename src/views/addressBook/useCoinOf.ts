import { useQuery } from '@tanstack/react-query';
import type { KnownAddress } from '@/data/addressBook';
import { coinOfNetworkQuery } from '@/data/networks';
import { untilLoaded } from '@/net/http';

/** The coin of a saved address. Where that names only its network, the coin comes with the networks: "" until then. */
export function useCoinOf(saved: Pick<KnownAddress, 'coin' | 'symbol'> | null): string {
  const network = saved?.coin === '' ? saved.symbol.trim() : '';
  const { data = '' } = useQuery({
    ...coinOfNetworkQuery(network),
    ...untilLoaded,
    enabled: network !== '',
  });
  return saved?.coin || data;
}
