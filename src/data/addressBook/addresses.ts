import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { lenientList, record } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import { ADDRESS_CHECK } from './checkAddress';
import {
  isSameAddress,
  type KnownAddress,
  readRecentAddresses,
  readSavedAddress,
} from './KnownAddress';

const readList = record({ addressList: lenientList(readSavedAddress) });

const SAVED = ['savedAddresses'];
const RECENT = ['recentAddresses'];

/** For `resetQueries` after a change. */
export const addressLists = [{ queryKey: SAVED }, { queryKey: RECENT }] as const;

export async function fetchSavedAddresses(
  coin = '',
  signal?: AbortSignal,
): Promise<readonly KnownAddress[]> {
  const body = coin ? { symbol: coin } : {};
  const request = { body, read: readList, ...(signal && { signal }) };
  const answer = await post('/spot/api/addr/address_list', request);
  const { addressList } = dataOrThrow(answer, { addressList: [] });
  return addressList;
}

/** What the user has saved, for one coin or, without it, for all. */
export const savedAddressesQuery = (coin = '') =>
  queryOptions({
    queryKey: [...SAVED, coin],
    staleTime: 0,
    queryFn: ({ signal }) => fetchSavedAddresses(coin, signal),
  });

export const RECENT_PATH = '/spot/api/addr/recent_withdraw_address';

export async function fetchRecentAddresses(signal?: AbortSignal): Promise<readonly KnownAddress[]> {
  const request = { read: readRecentAddresses, ...(signal && { signal }) };
  return dataOrThrow(await get(`${RECENT_PATH}_list`, request), []);
}

/** Where the user has sent something lately. */
export const recentAddressesQuery = queryOptions({
  queryKey: RECENT,
  staleTime: 0,
  queryFn: ({ signal }) => fetchRecentAddresses(signal),
});

/** For after an entry was changed: its list is loaded again, and the other one shows the same remark. */
export async function passOnRemark(
  client: QueryClient,
  coin: string,
  { id, isRecent }: Pick<KnownAddress, 'id' | 'isRecent'>,
): Promise<void> {
  const lists = [savedAddressesQuery(coin), recentAddressesQuery] as const;
  const [own, other] = isRecent ? lists.toReversed() : lists;
  for (const queryKey of [isRecent ? RECENT : SAVED, ADDRESS_CHECK]) {
    void client.resetQueries({ queryKey });
  }
  // The lists may lie below the page that has changed it.
  const entries = await client.ensureQueryData(own).catch(() => []);
  const changed = entries.find((one) => one.id === id);
  if (!changed) return;
  client.setQueryData<readonly KnownAddress[]>(other.queryKey, (addresses) =>
    addresses?.map((one) =>
      isSameAddress(one, changed) ? { ...one, remark: changed.remark } : one,
    ),
  );
}
