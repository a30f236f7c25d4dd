import { queryOptions } from '@tanstack/react-query';
import { lenientList, record } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import { isOfCoin, type KnownAddress, readRecentAddresses, readSavedAddress } from './KnownAddress';

const readList = record({ addressList: lenientList(readSavedAddress) });

const SAVED = ['savedAddresses'];
const RECENT = ['recentAddresses'];

/** For `invalidateQueries` after a change. */
export const addressLists = [{ queryKey: SAVED }, { queryKey: RECENT }] as const;

export async function fetchSavedAddresses(
  coin = '',
  signal?: AbortSignal,
): Promise<readonly KnownAddress[]> {
  const body = coin ? { symbol: coin } : {};
  const request = { body, read: readList, ...(signal && { signal }) };
  const answer = await post('/spot/api/addr/address_list', request);
  const { addressList } = dataOrThrow(answer, { addressList: [] });
  return addressList.filter((saved) => !coin || isOfCoin(saved, coin));
}

/** What the user has saved, for one coin or, without it, for all. */
export const savedAddressesQuery = (coin = '') =>
  queryOptions({
    queryKey: [...SAVED, coin],
    staleTime: 0,
    queryFn: ({ signal }) => fetchSavedAddresses(coin, signal),
  });

export const RECENT_PATH = '/spot/api/addr/recent_withdraw_address';

export async function fetchRecentAddresses(signal?: AbortSignal) {
  const request = { read: readRecentAddresses, ...(signal && { signal }) };
  return dataOrThrow(await get(`${RECENT_PATH}_list`, request), []);
}

/** Where the user has sent something lately. */
export const recentAddressesQuery = queryOptions({
  queryKey: RECENT,
  staleTime: 0,
  queryFn: ({ signal }) => fetchRecentAddresses(signal),
});
