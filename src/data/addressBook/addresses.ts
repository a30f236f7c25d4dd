import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { lenientList, record } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import {
  isSameAddress,
  type KnownAddress,
  readRecentAddresses,
  readSavedAddress,
} from './KnownAddress';
import { ADDRESS_CHECK_KEY } from './recipientChecks';

const readList = record({ addressList: lenientList(readSavedAddress) });

const SAVED = ['savedAddresses'];
const RECENT = ['recentAddresses'];

/** For `resetQueries` after a change. */
export const addressQueryFilters = [{ queryKey: SAVED }, { queryKey: RECENT }] as const;

export async function fetchSavedAddresses(
  coin = '',
  signal?: AbortSignal,
): Promise<readonly KnownAddress[]> {
  const body = coin ? { symbol: coin } : {};
  const request = { body, read: readList, ...(signal && { signal }) };
  const response = await post('/spot/api/addr/address_list', request);
  const { addressList } = dataOrThrow(response, { addressList: [] });
  return addressList;
}

/** Saved addresses for one coin, or for all coins if `coin` is empty. */
export const savedAddressesQuery = (coin = '') =>
  queryOptions({
    queryKey: [...SAVED, coin],
    staleTime: 0,
    queryFn: ({ signal }) => fetchSavedAddresses(coin, signal),
  });

export const RECENT_ADDRESSES_PATH = '/spot/api/addr/recent_withdraw_address';

export async function fetchRecentAddresses(signal?: AbortSignal): Promise<readonly KnownAddress[]> {
  const request = { read: readRecentAddresses, ...(signal && { signal }) };
  return dataOrThrow(await get(`${RECENT_ADDRESSES_PATH}_list`, request), []);
}

/** Addresses that the user has recently sent coins to. */
export const recentAddressesQuery = queryOptions({
  queryKey: RECENT,
  staleTime: 0,
  queryFn: ({ signal }) => fetchRecentAddresses(signal),
});

/**
 * Reloads the list of an entry after its remark was changed, and copies the remark to the same
 * address in the other list.
 */
export async function syncRemark(
  client: QueryClient,
  coin: string,
  { id, isRecent }: Pick<KnownAddress, 'id' | 'isRecent'>,
): Promise<void> {
  const lists = [savedAddressesQuery(coin), recentAddressesQuery] as const;
  const [ownList, otherList] = isRecent ? lists.toReversed() : lists;
  for (const queryKey of [isRecent ? RECENT : SAVED, ADDRESS_CHECK_KEY]) {
    void client.resetQueries({ queryKey });
  }
  // A covered page doesn't reload its lists itself.
  const entries = await client.ensureQueryData(ownList).catch(() => []);
  const changed = entries.find((entry) => entry.id === id);
  if (!changed) return;
  client.setQueryData<readonly KnownAddress[]>(otherList.queryKey, (addresses) =>
    addresses?.map((entry) =>
      isSameAddress(entry, changed) ? { ...entry, remark: changed.remark } : entry,
    ),
  );
}
