import { lookUp } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { fetchRecentAddresses, fetchSavedAddresses } from './addresses';

export interface AddressEntry {
  /** The `name` of the network. */
  readonly symbol: string;
  readonly address: string;
  readonly memo: string;
  readonly remark: string;
  readonly isTrusted: boolean;
}

const shared = {
  title: () => l10nTranslate('sending_savedAddress'),
  openRecords: () => push('/dwAddressListScreen', { initialIndex: 0 }),
  isSetting: true,
};

interface Saved extends AddressEntry {
  /** Null for a new one. */
  readonly id: string | null;
}

export const findSavedAddress = lookUp('savedAddress', {
  ...shared,
  find: async ({ id, symbol, address, memo, remark, isTrusted }: Saved) =>
    (await fetchSavedAddresses()).some(
      (one) =>
        (id === null || one.id === id) &&
        one.symbol === symbol &&
        one.address === address &&
        one.memo === memo &&
        one.remark === remark &&
        one.isTrusted === isTrusted,
    ),
});

interface Deleted {
  readonly ids: readonly string[];
  readonly isRecent: boolean;
}

export const findDeletedAddresses = lookUp('deletedAddresses', {
  ...shared,
  async find({ ids, isRecent }: Deleted) {
    const left = await (isRecent ? fetchRecentAddresses() : fetchSavedAddresses());
    return !left.some(({ id }) => ids.includes(id));
  },
});

export const findRenamedAddress = lookUp('renamedAddress', {
  ...shared,
  find: async ({ id, remark }: { readonly id: string; readonly remark: string }) =>
    (await fetchRecentAddresses()).some((one) => one.id === id && one.remark === remark),
});
