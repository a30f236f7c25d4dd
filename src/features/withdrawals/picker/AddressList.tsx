/*
 * Lists the saved or recent withdrawal addresses that fit one coin, with a row of chips to narrow
 * them by network. Three queries work together: one of the two address lists supplies the rows,
 * the coin's networks decide which addresses belong and which are closed, and the saved list also
 * adds trust and remarks to recent rows. A tap on an open address goes to `onChoose`; edits and
 * deletions update the address book through the query client instead.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import {
  isAddressForCoin,
  isSameAddress,
  type KnownAddress,
  networkOfAddress,
  recentAddressesQuery,
  reloadAddressBook,
  savedAddressesQuery,
  syncRemark,
} from '@/data/addressBook';
import { type CoinNetwork, isNetworkOpen, networksQuery } from '@/data/networks';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Chip } from '@/ui-kit/Chip/Chip';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { AddressRow, deleteAddresses, TrustHint } from '@/views/addressBook';

interface AddressListProps {
  coin: string;
  list: 'saved' | 'recent';
  onChoose: (address: KnownAddress) => void;
}

/**
 * Falls back to the symbol when the address has no chain, so the result serves both as the chip's
 * label and as the value that is filtered on.
 */
const chainOf = ({ chain, symbol }: KnownAddress) => chain || symbol;

/**
 * Adds details from the address book to a recent address: whether it is trusted, and its remark if
 * it has none.
 */
function addSavedDetails(recent: KnownAddress, saved: readonly KnownAddress[]): KnownAddress {
  // The same address may be saved more than once. One trusted entry is enough, and the remark
  // comes from the first entry that has one: with remarks '' and 'Savings', an unnamed recent
  // address gets 'Savings', while one with its own remark keeps it. Without a match, `isTrusted`
  // becomes false whatever the recent entry said.
  const sameAddresses = saved.filter((address) => isSameAddress(address, recent));
  return {
    ...recent,
    isTrusted: sameAddresses.some(({ isTrusted }) => isTrusted),
    remark: recent.remark || (sameAddresses.find(({ remark }) => remark)?.remark ?? ''),
  };
}

/**
 * Returns the networks of these addresses, in the order in which the coin's networks are listed.
 * Unknown ones come last.
 */
function chainsOf(addresses: readonly KnownAddress[], networks: readonly CoinNetwork[]) {
  // The set removes duplicates, so that several addresses on one network give one chip.
  const chains = new Set(addresses.map(chainOf));
  const listed = networks.flatMap(({ mainChainName }) =>
    mainChainName && chains.has(mainChainName) ? [mainChainName] : [],
  );
  // A set keeps the order of first insertion, so the chains repeated from `chains` don't move.
  // With networks A, B, C and addresses on C, X, A, `listed` is A, C and the result is A, C, X.
  return [...new Set([...listed, ...chains])];
}

export function AddressList({ coin, list, onChoose }: AddressListProps) {
  const t = useText();
  const client = useQueryClient();
  // Loaded for the recent list too, whose rows take trust and remarks from it.
  const saved = useQuery(savedAddressesQuery(coin));
  const recent = useQuery(recentAddressesQuery);
  const networksResult = useQuery(networksQuery('withdraw', coin));
  // The form behind this sheet retries this query until it succeeds, so `error` is never set.
  const { data: networks = [], failureReason: error } = networksResult;
  // Depends on `networks`, which is an empty array until the query has data, so the answer for an
  // address can change once they are loaded.
  const isForCoin = (address: KnownAddress) => isAddressForCoin(address, coin, networks);
  // The empty string stands for all networks.
  const [selectedChain, setChain] = useState('');
  const reload = () => reloadAddressBook(client);
  // Nothing is updated unless the edit page returns a truthy result. A deletion below follows the
  // same rule, but reloads the address book.
  const edit = async (address: KnownAddress) => {
    if (await push('/dwAddAddressScreen', { address })) await syncRemark(client, coin, address);
  };
  const remove = async (address: KnownAddress) => {
    if (await deleteAddresses([address])) reload();
  };
  // An address whose network can't be determined doesn't count as closed and can still be
  // selected.
  const isClosed = (address: KnownAddress) => {
    const network = networkOfAddress(address, coin, networks);
    return network !== null && !isNetworkOpen(network, 'withdraw');
  };
  // An empty list doesn't wait for the networks, as its length of 0 makes `needsNetworks` falsy.
  // If loading the networks has failed, the list is still shown as long as at least one address
  // fits the coin without them.
  const addresses = list === 'saved' ? saved : recent;
  /**
   * Some addresses can be assigned to a coin only by its networks. Until these are loaded, the list
   * can look empty although it isn't.
   */
  const needsNetworks =
    !networksResult.data && addresses.data?.length && (!error || !addresses.data.some(isForCoin));
  const empty = (
    <EmptyState
      className="py-16"
      text={t(list === 'saved' ? 'assets_noReceivingAddresses' : 'assets_dwNoWithdrawRecent')}
    />
  );

  // While the networks are needed, `LoadState` gets their query in place of the addresses, with
  // `data` removed and the last failure as `error`. Otherwise it would see no error while the
  // query is retrying.
  return (
    <LoadState
      of={needsNetworks ? { ...networksResult, data: undefined, error } : addresses}
      loading={<RowListSkeleton />}
      isEmpty={(all) => !all.some(isForCoin)}
      empty={empty}
    >
      {(all) => {
        const coinAddresses = all.filter(isForCoin);
        const chains = chainsOf(coinAddresses, networks);
        // The selected network can vanish from the list, for example when its last address is
        // deleted. All addresses are shown then, rather than none under a chip that no longer
        // exists.
        const chain = chains.includes(selectedChain) ? selectedChain : '';
        // Recent rows are completed only here, after filtering. Until the saved list is loaded
        // they are compared with an empty array, so they show as not trusted and keep only their
        // own remark.
        const visibleAddresses = coinAddresses
          .filter((address) => chain === '' || chainOf(address) === chain)
          .map((address) =>
            address.isRecent ? addSavedDetails(address, saved.data ?? []) : address,
          );
        return (
          <>
            <div className="-mx-4 flex gap-2 overflow-x-auto px-4 py-3 [scrollbar-width:none]">
              {['', ...chains].map((name) => (
                <Chip
                  key={name}
                  label={name || t('common_all')}
                  selected={name === chain}
                  onClick={() => setChain(name)}
                />
              ))}
            </div>
            <TrustHint entries={visibleAddresses} />
            {visibleAddresses.map((address, index) => (
              <AddressRow
                key={address.id || index}
                address={address}
                isClosed={isClosed(address)}
                onClick={isClosed(address) ? undefined : () => onChoose(address)}
                onEdit={() => edit(address)}
                onDelete={() => remove(address)}
              />
            ))}
          </>
        );
      }}
    </LoadState>
  );
}
