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

const chainOf = ({ chain, symbol }: KnownAddress) => chain || symbol;

/**
 * Adds to a recent address what the saved ones say about it: whether it is trusted, and its remark
 * if it has none.
 */
function withSaved(recent: KnownAddress, saved: readonly KnownAddress[]): KnownAddress {
  const twins = saved.filter((one) => isSameAddress(one, recent));
  return {
    ...recent,
    isTrusted: twins.some(({ isTrusted }) => isTrusted),
    remark: recent.remark || (twins.find(({ remark }) => remark)?.remark ?? ''),
  };
}

/**
 * Returns the networks of these addresses, in the order in which the coin's networks are listed.
 * Unknown ones come last.
 */
function chainsOf(addresses: readonly KnownAddress[], networks: readonly CoinNetwork[]) {
  const chains = new Set(addresses.map(chainOf));
  const known = networks.flatMap(({ mainChainName }) =>
    mainChainName && chains.has(mainChainName) ? [mainChainName] : [],
  );
  return [...new Set([...known, ...chains])];
}

export function AddressList({ coin, list, onChoose }: AddressListProps) {
  const t = useText();
  const client = useQueryClient();
  const saved = useQuery(savedAddressesQuery(coin));
  const recent = useQuery(recentAddressesQuery);
  const ofCoin = useQuery(networksQuery('withdraw', coin));
  // The form below retries this query until it succeeds, so `error` is never set.
  const { data: networks = [], failureReason: error } = ofCoin;
  const isOwn = (address: KnownAddress) => isAddressForCoin(address, coin, networks);
  const [chosenChain, setChain] = useState('');
  const reload = () => reloadAddressBook(client);
  const edit = async (address: KnownAddress) => {
    if (await push('/dwAddAddressScreen', { address })) await syncRemark(client, coin, address);
  };
  const remove = async (address: KnownAddress) => {
    if (await deleteAddresses([address])) reload();
  };
  const isClosed = (address: KnownAddress) => {
    const network = networkOfAddress(address, coin, networks);
    return network !== null && !isNetworkOpen(network, 'withdraw');
  };
  const known = list === 'saved' ? saved : recent;
  /**
   * Some addresses can be assigned to a coin only by its networks. Until these are loaded, the list
   * can look empty although it isn't.
   */
  const isUntold = !ofCoin.data && known.data?.length && (!error || !known.data.some(isOwn));
  const empty = (
    <EmptyState
      className="py-16"
      text={t(list === 'saved' ? 'assets_noReceivingAddresses' : 'assets_dwNoWithdrawRecent')}
    />
  );

  return (
    <LoadState
      of={isUntold ? { ...ofCoin, data: undefined, error } : known}
      loading={<RowListSkeleton />}
      isEmpty={(all) => !all.some(isOwn)}
      empty={empty}
    >
      {(all) => {
        const own = all.filter(isOwn);
        const chains = chainsOf(own, networks);
        const chain = chains.includes(chosenChain) ? chosenChain : '';
        const shown = own
          .filter((one) => chain === '' || chainOf(one) === chain)
          .map((one) => (one.isRecent ? withSaved(one, saved.data ?? []) : one));
        return (
          <>
            <div className="-mx-4 flex gap-2 overflow-x-auto px-4 py-3 [scrollbar-width:none]">
              {['', ...chains].map((one) => (
                <Chip
                  key={one}
                  label={one || t('common_all')}
                  selected={one === chain}
                  onClick={() => setChain(one)}
                />
              ))}
            </div>
            <TrustHint entries={shown} />
            {shown.map((address, place) => (
              <AddressRow
                key={address.id || place}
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
