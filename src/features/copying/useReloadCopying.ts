import { useQueryClient } from '@tanstack/react-query';
import { useReloadBalances } from '@/data/assets/accounts';
import { copyingKey } from '@/data/copying';
import { currentCopies } from '@/data/copying/copies';
import { isNone } from '@/data/paging';

/** Whatever a copy does moves its money, the user's, and the figures of his lead trader. */
export function useReloadCopying() {
  const client = useQueryClient();
  const reloadBalances = useReloadBalances();
  return () => {
    // Whoever has begun his first copy doesn't read for a moment that he has none.
    void client.resetQueries({ queryKey: currentCopies.queryKey, predicate: isNone });
    return Promise.all([
      client.invalidateQueries({ queryKey: [copyingKey] }),
      reloadBalances('spot', 'total'),
    ]);
  };
}
