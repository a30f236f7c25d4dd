import type { QueryClient } from '@tanstack/react-query';
import { addressQueryFilters } from './addresses';
import { payeeQueryFilters } from './payees';
import { ADDRESS_CHECK_KEY } from './recipientChecks';

/**
 * Discards all addresses and payees after a change, and loads them again. Until then, outdated
 * entries can't be selected or used.
 */
export function reloadAddressBook(client: QueryClient): void {
  const checks = { queryKey: ADDRESS_CHECK_KEY };
  for (const filters of [...addressQueryFilters, ...payeeQueryFilters, checks])
    void client.resetQueries(filters);
}
