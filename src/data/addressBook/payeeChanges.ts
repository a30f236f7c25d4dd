import type { Action } from '@/data/sending';
import { anything, sentId } from '@/lib/read';
import { payeeKey, recentPayeeKey } from './entryKeys';
import { namedPayee } from './KnownPayee';
import { RECENT_PAYEES_PATH, sentKind } from './payees';
import {
  findDeletedPayee,
  findRenamedPayee,
  findSavedPayee,
  type PayeeEntry,
} from './payees.lookUp';

/** Without an id it is a new one. */
export const savingPayee = (id: string | null, entry: PayeeEntry): Action<unknown> => {
  const { kind, remark, isTrusted } = entry;
  const name = namedPayee(entry);
  return {
    key: payeeKey(id ?? name),
    read: anything,
    path: id === null ? '/spot/api/inner_address/add' : '/spot/api/inner_address/update',
    body: {
      ...(id !== null && { id: sentId(id) }),
      account: name,
      accountType: sentKind(kind),
      trusted: isTrusted,
      sort: 0,
      remark,
    },
    find: findSavedPayee({ id, name, remark, isTrusted }),
  };
};

export const deletingPayee = (id: string): Action<unknown> => ({
  key: payeeKey(id),
  read: anything,
  path: '/spot/api/inner_address/delete',
  body: { id: sentId(id) },
  find: findDeletedPayee({ id, isRecent: false }),
});

export const deletingRecentPayee = (id: string): Action<unknown> => ({
  key: recentPayeeKey(id),
  read: anything,
  path: `${RECENT_PAYEES_PATH}/delete`,
  body: {},
  query: { id },
  find: findDeletedPayee({ id, isRecent: true }),
});

export const renamingRecentPayee = (id: string, remark: string): Action<unknown> => ({
  key: recentPayeeKey(id),
  read: anything,
  path: `${RECENT_PAYEES_PATH}/edit`,
  body: { id: sentId(id), remark },
  find: findRenamedPayee({ id, remark }),
});
