import { useQueryClient } from '@tanstack/react-query';
import { useReloadBalances } from '@/data/assets/accounts';
import { copyingQueryKey } from '@/data/copying';
import { currentCopiesQuery } from '@/data/copying/copies';
import { isListEmpty } from '@/data/paging';

/**
 * Returns a function that reloads all data about copy trading, and the user's balances, which every
 * copy affects.
 */
export function useReloadCopying() {
  const client = useQueryClient();
  const reloadBalances = useReloadBalances();
  return () => {
    // Remove an empty list immediately, so that it doesn't say "no copies" after the user has
    // started the first one.
    void client.resetQueries({ queryKey: currentCopiesQuery.queryKey, predicate: isListEmpty });
    return Promise.all([
      client.invalidateQueries({ queryKey: [copyingQueryKey] }),
      reloadBalances('spot', 'total'),
    ]);
  };
}
