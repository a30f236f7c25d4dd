import { queryOptions } from '@tanstack/react-query';
import { anything, lenientList, record } from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';
import { foundIfLost } from './foundIfLost';
import { isOfCoin, type KnownAddress, readRecentAddresses, readSavedAddress } from './KnownAddress';

const readList = record({ addressList: lenientList(readSavedAddress) });

const SAVED = ['savedAddresses'];
const RECENT = ['recentAddresses'];

/** For `invalidateQueries` after a change. */
export const addressLists = [{ queryKey: SAVED }, { queryKey: RECENT }] as const;

/** What the user has saved, for one coin or, without it, for all. */
export const savedAddressesQuery = (coin = '') =>
  queryOptions({
    queryKey: [...SAVED, coin],
    staleTime: 0,
    queryFn: async ({ signal }): Promise<readonly KnownAddress[]> => {
      const body = coin ? { symbol: coin } : {};
      const path = '/spot/api/addr/address_list';
      const answer = dataOrThrow(await post(path, { body, read: readList, signal }), {
        addressList: [],
      });
      return answer.addressList.filter((saved) => !coin || isOfCoin(saved, coin));
    },
  });

const RECENT_PATH = '/spot/api/addr/recent_withdraw_address';

/** Where the user has sent something lately. */
export const recentAddressesQuery = queryOptions({
  queryKey: RECENT,
  staleTime: 0,
  queryFn: async ({ signal }) =>
    dataOrThrow(await get(`${RECENT_PATH}_list`, { read: readRecentAddresses, signal }), []),
});

/** As a number, unless that would lose digits. */
export const sentId = (id: string): number | string =>
  String(Number(id)) === id ? Number(id) : id;

interface AddressEntry {
  /** The `name` of the network. */
  readonly symbol: string;
  readonly address: string;
  readonly memo: string;
  readonly remark: string;
  readonly isTrusted: boolean;
}

type Proof = Readonly<Record<string, string | number>>;

async function isSaved({ address, memo }: AddressEntry): Promise<boolean> {
  const { data } = await post('/spot/api/addr/address_list', { body: {}, read: readList });
  return data?.addressList.some((one) => one.address === address && one.memo === memo) ?? false;
}

/** Without an id it is a new one. */
export async function saveAddress(id: string | null, entry: AddressEntry, proof: Proof) {
  const path =
    id === null ? '/spot/api/addr/add_withdraw_addrV2' : '/spot/api/addr/edit_withdraw_addr';
  const result = await post(path, {
    body: {
      address: entry.address,
      coinSymbol: entry.symbol,
      trustType: entry.isTrusted ? 1 : 0,
      memo: entry.memo,
      ...(entry.remark && { label: entry.remark }),
      ...(id !== null && { id }),
      ...proof,
    },
    read: anything,
  });
  return id === null ? foundIfLost(result, () => isSaved(entry)) : result;
}

export const deleteSavedAddresses = (ids: readonly string[], proof: Proof) =>
  post('/spot/api/addr/delete_withdraw_addr', {
    body: { ids: ids.map(sentId), ...proof },
    read: anything,
  });

export const deleteRecentAddress = (id: string) =>
  post(`${RECENT_PATH}/delete`, { body: { id: sentId(id) }, read: anything });

export const renameRecentAddress = (id: string, remark: string) =>
  post(`${RECENT_PATH}/edit`, { body: { id: sentId(id), remark }, read: anything });
