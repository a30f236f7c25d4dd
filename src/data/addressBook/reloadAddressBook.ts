import type { QueryClient } from '@tanstack/react-query';
import { addressLists } from './addresses';
import { ADDRESS_CHECK } from './checkAddress';
import { payeeLists } from './payees';

/**
 * Addresses and users, once something of them has changed: until they have come anew, nobody chooses or
 * sends by what they were before.
 */
export function reloadAddressBook(client: QueryClient): void {
  const checks = { queryKey: ADDRESS_CHECK };
  for (const known of [...addressLists, ...payeeLists, checks]) void client.resetQueries(known);
}
