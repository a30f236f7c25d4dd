import { everyRecord } from '@/data/paging';
import { defineLookUp, titleWith } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { type ContactKind, fullAccountName, type KnownPayee } from './KnownPayee';
import { fetchRecentPayees, savedPayeesSource } from './payees';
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

async function isAnySavedPayee(matches: (payee: KnownPayee) => boolean): Promise<boolean> {
  for await (const payee of everyRecord(savedPayeesSource)) if (matches(payee)) return true;
  return false;
}

interface SavedPayee {
  /** Null for a new payee. */
  readonly id: string | null;
  /** Account name in requests, see `fullAccountName`. */
  readonly name: string;
  readonly remark: string;
  readonly isTrusted: boolean;
}

export const savedPayeeLookUp = defineLookUp('savedPayee', {
  ...shared,
  title: (entry: SavedPayee) => titleWith(titleOf(entry.name), entry.remark, trustText(entry)),
  find: ({ id, name, remark, isTrusted }) =>
    isAnySavedPayee(
      (payee) =>
        (id === null || payee.id === id) &&
        fullAccountName(payee) === name &&
        payee.remark === remark &&
        payee.isTrusted === isTrusted,
    ),
});

interface DeletedPayee {
  readonly id: string;
  readonly isRecent: boolean;
  readonly shown?: string;
}

export const deletedPayeeLookUp = defineLookUp('deletedPayee', {
  ...shared,
  title: ({ shown }: DeletedPayee) => titleOf(shown),
  async find({ id, isRecent }) {
    const hasId = (payee: KnownPayee) => payee.id === id;
    return !(isRecent ? (await fetchRecentPayees()).some(hasId) : await isAnySavedPayee(hasId));
  },
});

interface RenamedPayee {
  readonly id: string;
  readonly remark: string;
  readonly shown?: string;
}

export const renamedPayeeLookUp = defineLookUp('renamedPayee', {
  ...shared,
  title: ({ shown, remark }: RenamedPayee) => titleWith(titleOf(shown), remark),
  find: async ({ id, remark }) =>
    (await fetchRecentPayees()).some((payee) => payee.id === id && payee.remark === remark),
});
