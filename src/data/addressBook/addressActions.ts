/*
 * Describes each change to the address book as an `Action` and sends nothing itself. An action
 * combines the path and body of a request with a key for what it changes. Its look-up gets the
 * same values, so that freshly fetched lists can show whether the change took effect. Saved and
 * recent addresses take their keys from different functions, which keeps equal IDs in the two
 * lists apart.
 */
import type { Action } from '@/data/sending';
import { anything, toNumericId } from '@/lib/read';
import { shortAddress } from '@/lib/text/shortAddress';
import { addressActionKey, recentAddressActionKey } from './actionKeys';
import { RECENT_ADDRESSES_PATH } from './addresses';
import {
  type AddressEntry,
  deletedAddressesLookUp,
  renamedAddressLookUp,
  savedAddressLookUp,
} from './addresses.lookUp';
import type { KnownAddress } from './KnownAddress';

/** `id` is null for a new address. */
export const saveAddressAction = (id: string | null, entry: AddressEntry): Action<unknown> => {
  const { network, address, memo, remark, isTrusted, shown } = entry;
  // `trustType` 1 is the value that `readSavedAddress` reads back as `isTrusted`. An empty remark
  // is sent as no `label` at all.
  return {
    key: addressActionKey(id ?? address),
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
    lookUp: savedAddressLookUp({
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

type AddressRef = Pick<KnownAddress, 'id' | 'address'>;

export const deleteAddressesAction = (addresses: readonly AddressRef[]): Action<unknown> => {
  const ids = addresses.map(({ id }) => id);
  const [first = '', ...others] = addresses.map(({ address }) => shortAddress(address));
  // Three addresses are shown as the first one, shortened, and "+2". A single address has no
  // suffix.
  const shown = others.length > 0 ? `${first} +${others.length}` : first;
  // For the IDs 7 and 8 the key is "address 7 8", and `awaits` contains "address 7" and "address
  // 8", the keys of actions that change only one of them.
  return {
    key: addressActionKey(...ids),
    awaits: ids.map((id) => addressActionKey(id)),
    read: anything,
    path: '/spot/api/addr/delete_withdraw_addr',
    body: { ids: ids.map(toNumericId) },
    lookUp: deletedAddressesLookUp({ ids, isRecent: false, shown }),
  };
};

export const deleteRecentAddressAction = ({ id, address }: AddressRef): Action<unknown> => ({
  key: recentAddressActionKey(id),
  read: anything,
  path: `${RECENT_ADDRESSES_PATH}/delete`,
  body: { id: toNumericId(id) },
  lookUp: deletedAddressesLookUp({ ids: [id], isRecent: true, shown: shortAddress(address) }),
});

/**
 * Has the same key as deleting this recent address, since both change the same entry.
 */
export const renameRecentAddressAction = (
  { id, address }: AddressRef,
  remark: string,
): Action<unknown> => ({
  key: recentAddressActionKey(id),
  read: anything,
  path: `${RECENT_ADDRESSES_PATH}/edit`,
  body: { id: toNumericId(id), remark },
  lookUp: renamedAddressLookUp({ id, remark, shown: shortAddress(address) }),
});
