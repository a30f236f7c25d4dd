import type { Action } from '@/data/sending';
import { anything, sentId } from '@/lib/read';
import { payeeKey, recentPayeeKey } from './entryKeys';
import { type KnownPayee, namedPayee } from './KnownPayee';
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

export const deletingPayee = (payee: KnownPayee): Action<unknown> => ({
  key: payeeKey(payee.id),
  read: anything,
  path: '/spot/api/inner_address/delete',
  body: { id: sentId(payee.id) },
  find: findDeletedPayee({ id: payee.id, isRecent: false, shown: namedPayee(payee) }),
});

export const deletingRecentPayee = (payee: KnownPayee): Action<unknown> => ({
  key: recentPayeeKey(payee.id),
  read: anything,
  path: `${RECENT_PAYEES_PATH}/delete`,
  // Some exchanges read it from the one, some from the other.
  body: { id: sentId(payee.id) },
  query: { id: payee.id },
  find: findDeletedPayee({ id: payee.id, isRecent: true, shown: namedPayee(payee) }),
});

export const renamingRecentPayee = (payee: KnownPayee, remark: string): Action<unknown> => ({
  key: recentPayeeKey(payee.id),
  read: anything,
  path: `${RECENT_PAYEES_PATH}/edit`,
  body: { id: sentId(payee.id), remark },
  find: findRenamedPayee({ id: payee.id, remark, shown: namedPayee(payee) }),
});
