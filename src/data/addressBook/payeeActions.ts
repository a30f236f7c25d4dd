import type { Action } from '@/data/sending';
import { anything, toNumericId } from '@/lib/read';
import { payeeActionKey, recentPayeeActionKey } from './actionKeys';
import { fullAccountName, type KnownPayee } from './KnownPayee';
import { accountTypeOf, RECENT_PAYEES_PATH } from './payees';
import {
  deletedPayeeLookUp,
  type PayeeEntry,
  renamedPayeeLookUp,
  savedPayeeLookUp,
} from './payees.lookUp';

/** `id` is null for a new payee. */
export const savePayeeAction = (id: string | null, entry: PayeeEntry): Action<unknown> => {
  const { kind, remark, isTrusted } = entry;
  const name = fullAccountName(entry);
  return {
    key: payeeActionKey(id ?? name),
    read: anything,
    path: id === null ? '/spot/api/inner_address/add' : '/spot/api/inner_address/update',
    body: {
      ...(id !== null && { id: toNumericId(id) }),
      account: name,
      accountType: accountTypeOf(kind),
      trusted: isTrusted,
      sort: 0,
      remark,
    },
    lookUp: savedPayeeLookUp({ id, name, remark, isTrusted }),
  };
};

export const deletePayeeAction = (payee: KnownPayee): Action<unknown> => ({
  key: payeeActionKey(payee.id),
  read: anything,
  path: '/spot/api/inner_address/delete',
  body: { id: toNumericId(payee.id) },
  lookUp: deletedPayeeLookUp({ id: payee.id, isRecent: false, shown: fullAccountName(payee) }),
});

export const deleteRecentPayeeAction = (payee: KnownPayee): Action<unknown> => ({
  key: recentPayeeActionKey(payee.id),
  read: anything,
  path: `${RECENT_PAYEES_PATH}/delete`,
  // Some exchanges read the ID from the body, others from the query.
  body: { id: toNumericId(payee.id) },
  query: { id: payee.id },
  lookUp: deletedPayeeLookUp({ id: payee.id, isRecent: true, shown: fullAccountName(payee) }),
});

export const renameRecentPayeeAction = (payee: KnownPayee, remark: string): Action<unknown> => ({
  key: recentPayeeActionKey(payee.id),
  read: anything,
  path: `${RECENT_PAYEES_PATH}/edit`,
  body: { id: toNumericId(payee.id), remark },
  lookUp: renamedPayeeLookUp({ id: payee.id, remark, shown: fullAccountName(payee) }),
});
