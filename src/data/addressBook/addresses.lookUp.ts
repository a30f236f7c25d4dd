/*
 * Finds out whether a change to the address book took effect, and gives that change a title. Each
 * look-up is created with the values of its request. `find` fetches the saved or recent addresses
 * directly, not through the query cache, and compares them with these values. The `shown` values
 * only serve the title and are never compared, so a look-up without them still works.
 */
import { defineLookUp, titleWith } from '@/data/sending';
import { shortAddress } from '@/lib/text/shortAddress';
import { shortenToLine } from '@/lib/text/shortenToLine';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { fetchRecentAddresses, fetchSavedAddresses } from './addresses';
import { memoText } from './memoText';
import { trustText } from './trustText';

export interface AddressEntry {
  /** The network's `name`. */
  readonly network: string;
  readonly address: string;
  readonly memo: string;
  readonly remark: string;
  readonly isTrusted: boolean;
  readonly shown?: DisplayedNetwork;
}

interface DisplayedNetwork {
  /**
   * Displayed name of the network. Missing in attempts that older versions of the app have stored.
   */
  readonly network?: string;
  readonly takesMemo: boolean;
}

/**
 * Without `shown`, trimming removes the space that would be left at the end.
 */
const titleOf = (shown = '') => `${l10nTranslate('sending_savedAddress')} ${shown}`.trim();

const shared = {
  openRecords: () => push('/dwAddressListScreen', { initialIndex: 0 }),
  isSetting: true,
};

interface SavedAddress extends Omit<AddressEntry, 'network'> {
  /** The network's `name`. Called `symbol` because devices have stored it under this key. */
  readonly symbol: string;
  /** Null for a new address. */
  readonly id: string | null;
}

export const savedAddressLookUp = defineLookUp('savedAddress', {
  ...shared,
  title: (entry: SavedAddress) =>
    titleWith(
      titleOf(shortAddress(entry.address)),
      entry.shown?.network,
      memoText(entry.memo, entry.shown?.takesMemo),
      shortenToLine(entry.remark),
      trustText(entry),
    ),
  // Searches the addresses of all coins. A new address has no ID to compare, so any entry with the
  // same five values counts. An edited one must also have its ID, and an entry that still has the
  // old remark or trust doesn't count.
  find: async ({ id, symbol, address, memo, remark, isTrusted }) =>
    (await fetchSavedAddresses()).some(
      (saved) =>
        (id === null || saved.id === id) &&
        saved.symbol === symbol &&
        saved.address === address &&
        saved.memo === memo &&
        saved.remark === remark &&
        saved.isTrusted === isTrusted,
    ),
});

interface DeletedAddresses {
  readonly ids: readonly string[];
  /**
   * Selects the list to fetch. An ID only has a meaning within its own list.
   */
  readonly isRecent: boolean;
  readonly shown?: string;
}

export const deletedAddressesLookUp = defineLookUp('deletedAddresses', {
  ...shared,
  title: ({ shown }: DeletedAddresses) => titleOf(shown),
  async find({ ids, isRecent }) {
    const remaining = await (isRecent ? fetchRecentAddresses() : fetchSavedAddresses());
    // True only when none of the IDs is left: after deleting 7 and 8, a list that still contains 8
    // gives false.
    return !remaining.some(({ id }) => ids.includes(id));
  },
});

interface RenamedAddress {
  readonly id: string;
  readonly remark: string;
  readonly shown?: string;
}

export const renamedAddressLookUp = defineLookUp('renamedAddress', {
  ...shared,
  title: ({ shown, remark }: RenamedAddress) => titleWith(titleOf(shown), remark),
  // The ID alone would also match before the change, so the new remark must be there too.
  find: async ({ id, remark }) =>
    (await fetchRecentAddresses()).some((recent) => recent.id === id && recent.remark === remark),
});
