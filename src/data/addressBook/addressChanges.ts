import type { Action } from '@/data/sending';
import { anything, sentId } from '@/lib/read';
import { RECENT_PATH } from './addresses';
import {
  type AddressEntry,
  findDeletedAddresses,
  findRenamedAddress,
  findSavedAddress,
} from './addresses.lookUp';
import { addressKey, recentAddressKey } from './entryKeys';

/** Without an id it is a new one. */
export const savingAddress = (id: string | null, entry: AddressEntry): Action<unknown> => {
  const { symbol, address, memo, remark, isTrusted } = entry;
  return {
    key: addressKey(id ?? address),
    read: anything,
    path: id === null ? '/spot/api/addr/add_withdraw_addrV2' : '/spot/api/addr/edit_withdraw_addr',
    body: {
      address,
      coinSymbol: symbol,
      trustType: isTrusted ? 1 : 0,
      memo,
      ...(remark && { label: remark }),
      ...(id !== null && { id }),
    },
    find: findSavedAddress({ id, symbol, address, memo, remark, isTrusted }),
  };
};

export const deletingAddresses = (ids: readonly string[]): Action<unknown> => ({
  key: addressKey(...ids),
  awaits: ids.map((id) => addressKey(id)),
  read: anything,
  path: '/spot/api/addr/delete_withdraw_addr',
  body: { ids: ids.map(sentId) },
  find: findDeletedAddresses({ ids, isRecent: false }),
});

export const deletingRecentAddress = (id: string): Action<unknown> => ({
  key: recentAddressKey(id),
  read: anything,
  path: `${RECENT_PATH}/delete`,
  body: { id: sentId(id) },
  find: findDeletedAddresses({ ids: [id], isRecent: true }),
});

export const renamingRecentAddress = (id: string, remark: string): Action<unknown> => ({
  key: recentAddressKey(id),
  read: anything,
  path: `${RECENT_PATH}/edit`,
  body: { id: sentId(id), remark },
  find: findRenamedAddress({ id, remark }),
});
