import { useQueryClient } from '@tanstack/react-query';
import { useReloadBalances } from '@/data/assets/accounts';
import { copyingKey } from '@/data/copying';

/** Whatever a copy does moves its money, the user's, and the figures of his lead trader. */
export function useReloadCopying() {
  const client = useQueryClient();
  const reloadBalances = useReloadBalances();
  return () =>
    Promise.all([
      client.invalidateQueries({ queryKey: [copyingKey] }),
      reloadBalances('spot', 'total'),
    ]);
}
