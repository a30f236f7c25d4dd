import type { QueryClient } from '@tanstack/react-query';
import { addressLists } from './addresses';
import { payeeLists } from './payees';

/** Addresses and users, once something of them has changed. */
export function reloadAddressBook(client: QueryClient): void {
  for (const lists of [...addressLists, ...payeeLists]) void client.invalidateQueries(lists);
}
