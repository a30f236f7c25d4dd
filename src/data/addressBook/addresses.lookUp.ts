import { lookUp, titleWith } from '@/data/sending';
import { briefly } from '@/lib/text/briefly';
import { shortAddress } from '@/lib/text/shortAddress';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { fetchRecentAddresses, fetchSavedAddresses } from './addresses';
import { memoText } from './memoText';
import { trustText } from './trustText';

export interface AddressEntry {
  /** The `name` of the network. */
  readonly network: string;
  readonly address: string;
  readonly memo: string;
  readonly remark: string;
  readonly isTrusted: boolean;
  readonly shown?: ShownNetwork;
}

interface ShownNetwork {
  /** As the form calls it; an earlier version hasn't written it down. */
  readonly network?: string;
  readonly takesMemo: boolean;
}

const titleOf = (shown = '') => `${l10nTranslate('sending_savedAddress')} ${shown}`.trim();

const shared = {
  openRecords: () => push('/dwAddressListScreen', { initialIndex: 0 }),
  isSetting: true,
};

interface Saved extends Omit<AddressEntry, 'network'> {
  /** The `name` of the network, by the word under which devices have stored it. */
  readonly symbol: string;
  /** Null for a new one. */
  readonly id: string | null;
}

export const findSavedAddress = lookUp('savedAddress', {
  ...shared,
  title: (wanted: Saved) =>
    titleWith(
      titleOf(shortAddress(wanted.address)),
      wanted.shown?.network,
      memoText(wanted.memo, wanted.shown?.takesMemo),
      briefly(wanted.remark),
      trustText(wanted),
    ),
  find: async ({ id, symbol, address, memo, remark, isTrusted }) =>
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
  readonly shown?: string;
}

export const findDeletedAddresses = lookUp('deletedAddresses', {
  ...shared,
  title: ({ shown }: Deleted) => titleOf(shown),
  async find({ ids, isRecent }) {
    const left = await (isRecent ? fetchRecentAddresses() : fetchSavedAddresses());
    return !left.some(({ id }) => ids.includes(id));
  },
});

interface Renamed {
  readonly id: string;
  readonly remark: string;
  readonly shown?: string;
}

export const findRenamedAddress = lookUp('renamedAddress', {
  ...shared,
  title: ({ shown, remark }: Renamed) => titleWith(titleOf(shown), remark),
  find: async ({ id, remark }) =>
    (await fetchRecentAddresses()).some((one) => one.id === id && one.remark === remark),
});
