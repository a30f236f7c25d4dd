import { everyRecord } from '@/data/paging';
import { lookUp } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { type ContactKind, type KnownPayee, namedPayee } from './KnownPayee';
import { fetchRecentPayees, savedSource } from './payees';

export interface PayeeEntry {
  readonly kind: ContactKind;
  readonly account: string;
  readonly dialCode: string;
  readonly remark: string;
  readonly isTrusted: boolean;
}

const shared = {
  title: () => l10nTranslate('sending_savedPayee'),
  openRecords: () => push('/dwAddressListScreen', { initialIndex: 1 }),
  isSetting: true,
};

async function isAmongSaved(isMeant: (payee: KnownPayee) => boolean): Promise<boolean> {
  for await (const payee of everyRecord(savedSource)) if (isMeant(payee)) return true;
  return false;
}

interface Saved {
  /** Null for a new one. */
  readonly id: string | null;
  /** The account as it is sent. */
  readonly name: string;
  readonly remark: string;
  readonly isTrusted: boolean;
}

export const findSavedPayee = lookUp('savedPayee', {
  ...shared,
  find: ({ id, name, remark, isTrusted }: Saved) =>
    isAmongSaved(
      (one) =>
        (id === null || one.id === id) &&
        namedPayee(one) === name &&
        one.remark === remark &&
        one.isTrusted === isTrusted,
    ),
});

interface Deleted {
  readonly id: string;
  readonly isRecent: boolean;
}

export const findDeletedPayee = lookUp('deletedPayee', {
  ...shared,
  async find({ id, isRecent }: Deleted) {
    const isThisOne = (one: KnownPayee) => one.id === id;
    return !(isRecent
      ? (await fetchRecentPayees()).some(isThisOne)
      : await isAmongSaved(isThisOne));
  },
});

export const findRenamedPayee = lookUp('renamedPayee', {
  ...shared,
  find: async ({ id, remark }: { readonly id: string; readonly remark: string }) =>
    (await fetchRecentPayees()).some((one) => one.id === id && one.remark === remark),
});
