import { useQueryClient } from '@tanstack/react-query';
import { type BalancePart, balanceKey } from './balanceQueries';

/**
 * For after something that moves money: `await reloadBalances('spot', 'futures')`. An answer that
 * was already on its way is dropped, as it may tell of the time before.
 */
export function useReloadBalances() {
  const client = useQueryClient();
  return async (...parts: readonly BalancePart[]): Promise<void> => {
    await Promise.all(
      parts.map((part) => client.invalidateQueries({ queryKey: balanceKey(part) })),
    );
  };
}
