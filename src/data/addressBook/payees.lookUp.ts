import { everyRecord } from '@/data/paging';
import { lookUp, titleWith } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { type ContactKind, type KnownPayee, namedPayee } from './KnownPayee';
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
  /** Null for a new one. */
  readonly id: string | null;
  /** The account as it is sent. */
  readonly name: string;
  readonly remark: string;
  readonly isTrusted: boolean;
}

export const findSavedPayee = lookUp('savedPayee', {
  ...shared,
  title: (wanted: Saved) => titleWith(titleOf(wanted.name), wanted.remark, trustText(wanted)),
  find: ({ id, name, remark, isTrusted }) =>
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
  readonly shown?: string;
}

export const findDeletedPayee = lookUp('deletedPayee', {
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

export const findRenamedPayee = lookUp('renamedPayee', {
  ...shared,
  title: ({ shown, remark }: Renamed) => titleWith(titleOf(shown), remark),
  find: async ({ id, remark }) =>
    (await fetchRecentPayees()).some((one) => one.id === id && one.remark === remark),
});
