import { useQueryClient } from '@tanstack/react-query';
import { useReloadBalances } from '@/data/assets/accounts';
import { fundRecordLists } from '@/data/records/funds';
import { packetCoinsQuery, packetRecords } from './queries';

/** For after a packet has been sent or claimed: balances and all records follow. */
export function useReload() {
  const client = useQueryClient();
  const reloadBalances = useReloadBalances();
  return () => {
    for (const lists of [packetRecords, packetCoinsQuery, fundRecordLists]) {
      void client.invalidateQueries({ queryKey: lists.queryKey });
    }
    void reloadBalances('spot', 'total', 'overview');
  };
}
