import { everyRecord } from '@/data/paging';
import { defineLookUp, titleWith } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { type ContactKind, fullAccountName, type KnownPayee } from './KnownPayee';
import { fetchRecentPayees, savedSource } from './payees';
import { trustText } from './trustText';

export interface PayeeEntry {
  readonly kind: ContactKind;
  readonly account: string;
  readonly dialCode: string;
  readonly remark: string;
  readonly isTrusted: boolean;
}

const titleOf = (name = '') => `${l10nTranslate('sending_savedPayee')} ${name}`.trim();

const shared = {
  openRecords: () => push('/dwAddressListScreen', { initialIndex: 1 }),
  isSetting: true,
};

async function isAmongSaved(isMeant: (payee: KnownPayee) => boolean): Promise<boolean> {
  for await (const payee of everyRecord(savedSource)) if (isMeant(payee)) return true;
  return false;
}

interface Saved {
  /** Null for a new payee. */
  readonly id: string | null;
  /** Account name as it is sent, see `fullAccountName`. */
  readonly name: string;
  readonly remark: string;
  readonly isTrusted: boolean;
}

export const savedPayeeLookUp = defineLookUp('savedPayee', {
  ...shared,
  title: (wanted: Saved) => titleWith(titleOf(wanted.name), wanted.remark, trustText(wanted)),
  find: ({ id, name, remark, isTrusted }) =>
    isAmongSaved(
      (one) =>
        (id === null || one.id === id) &&
        fullAccountName(one) === name &&
        one.remark === remark &&
        one.isTrusted === isTrusted,
    ),
});

interface Deleted {
  readonly id: string;
  readonly isRecent: boolean;
  readonly shown?: string;
}

export const deletedPayeeLookUp = defineLookUp('deletedPayee', {
  ...shared,
  title: ({ shown }: Deleted) => titleOf(shown),
  async find({ id, isRecent }) {
    const isThisOne = (one: KnownPayee) => one.id === id;
    return !(isRecent
      ? (await fetchRecentPayees()).some(isThisOne)
      : await isAmongSaved(isThisOne));
  },
});

interface Renamed {
  readonly id: string;
  readonly remark: string;
  readonly shown?: string;
}

export const renamedPayeeLookUp = defineLookUp('renamedPayee', {
  ...shared,
  title: ({ shown, remark }: Renamed) => titleWith(titleOf(shown), remark),
  find: async ({ id, remark }) =>
    (await fetchRecentPayees()).some((one) => one.id === id && one.remark === remark),
});
