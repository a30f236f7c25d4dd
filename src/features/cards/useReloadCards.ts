import { useQueryClient } from '@tanstack/react-query';
import { useReloadBalances } from '@/data/assets/accounts';
import { userCardsQuery } from '@/data/cards';
import { fundRecordQueryFilters } from '@/data/records/funds';
import { cardRecordsKey } from './records/filter';

/**
 * Returns a function to call after a change to a card. It reloads the cards, their records and
 * statements, and the balances.
 */
export function useReloadCards() {
  const client = useQueryClient();
  const reloadBalances = useReloadBalances();
  return async () => {
    void reloadBalances('spot', 'total', 'allAccounts');
    void client.invalidateQueries(fundRecordQueryFilters);
    void client.invalidateQueries(cardRecordsKey);
    await client.invalidateQueries({ queryKey: userCardsQuery.queryKey, refetchType: 'all' });
  };
}
