/*
 * Turns each edit of the address book into an `Action`: a request, the key of the entries it
 * touches, and a `find` made from the same values to recognize the result. Nothing is sent here.
 * Saved addresses can be deleted together, recent ones one at a time. An ID goes through `sentId`
 * before it is sent in a deletion or a renaming, while keys and `find` use it as read.
 */
import type { Action } from '@/data/sending';
import { anything, sentId } from '@/lib/read';
import { shortAddress } from '@/lib/text/shortAddress';
import { RECENT_PATH } from './addresses';
import {
  type AddressEntry,
  findDeletedAddresses,
  findRenamedAddress,
  findSavedAddress,
} from './addresses.lookUp';
import { addressKey, recentAddressKey } from './entryKeys';
import type { KnownAddress } from './KnownAddress';

/** Without an id it is a new one. */
export const savingAddress = (id: string | null, entry: AddressEntry): Action<unknown> => {
  const { network, address, memo, remark, isTrusted, shown } = entry;
  // The key uses the address as long as there is no ID. The body contains `id` only for an
  // existing entry, matching the choice of path.
  return {
    key: addressKey(id ?? address),
    read: anything,
    path: id === null ? '/spot/api/addr/add_withdraw_addrV2' : '/spot/api/addr/edit_withdraw_addr',
    body: {
      address,
      coinSymbol: network,
      trustType: isTrusted ? 1 : 0,
      memo,
      ...(remark && { label: remark }),
      ...(id !== null && { id }),
    },
    find: findSavedAddress({
      id,
      symbol: network,
      address,
      memo,
      remark,
      isTrusted,
      ...(shown && { shown }),
    }),
  };
};

type Known = Pick<KnownAddress, 'id' | 'address'>;

export const deletingAddresses = (addresses: readonly Known[]): Action<unknown> => {
  const ids = addresses.map(({ id }) => id);
  const [first = '', ...others] = addresses.map(({ address }) => shortAddress(address));
  // Two addresses give the first one, shortened, and "+1". An empty list gives an empty text.
  const shown = others.length > 0 ? `${first} +${others.length}` : first;
  // `key` covers all the addresses together, while `awaits` has one key for each, built as for a
  // change to that address alone.
  return {
    key: addressKey(...ids),
    awaits: ids.map((id) => addressKey(id)),
    read: anything,
    path: '/spot/api/addr/delete_withdraw_addr',
    body: { ids: ids.map(sentId) },
    find: findDeletedAddresses({ ids, isRecent: false, shown }),
  };
};

export const deletingRecentAddress = ({ id, address }: Known): Action<unknown> => ({
  key: recentAddressKey(id),
  read: anything,
  path: `${RECENT_PATH}/delete`,
  body: { id: sentId(id) },
  find: findDeletedAddresses({ ids: [id], isRecent: true, shown: shortAddress(address) }),
});

export const renamingRecentAddress = ({ id, address }: Known, remark: string): Action<unknown> => ({
  key: recentAddressKey(id),
  read: anything,
  path: `${RECENT_PATH}/edit`,
  body: { id: sentId(id), remark },
  find: findRenamedAddress({ id, remark, shown: shortAddress(address) }),
});
