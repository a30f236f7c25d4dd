import { useQueryClient } from '@tanstack/react-query';
import { useReloadBalances } from '@/data/assets/accounts';
import { userCardsQuery } from '@/data/cards';
import { fundRecordLists } from '@/data/records/funds';
import { cardRecords } from './records/filter';

/** For after something that changes a card: its records, its statement and the balances follow. */
export function useReloadCards() {
  const client = useQueryClient();
  const reloadBalances = useReloadBalances();
  return async () => {
    void reloadBalances('spot', 'total', 'overview');
    void client.invalidateQueries(fundRecordLists);
    void client.invalidateQueries(cardRecords);
    await client.invalidateQueries({ queryKey: userCardsQuery.queryKey, refetchType: 'all' });
  };
}
