import { useQueryClient } from '@tanstack/react-query';
import { useReloadBalances } from '@/data/assets/accounts';
import { fundRecordQueryFilters } from '@/data/records/funds';
import { packetCoinsQuery, packetQueryFilters } from './queries';

/**
 * Returns a function that reloads balances and records. Call it after a packet was sent or claimed.
 */
export function useReloadPackets() {
  const client = useQueryClient();
  const reloadBalances = useReloadBalances();
  return () => {
    for (const { queryKey } of [packetQueryFilters, packetCoinsQuery, fundRecordQueryFilters]) {
      void client.invalidateQueries({ queryKey });
    }
    void reloadBalances('spot', 'total', 'allAccounts');
  };
}
