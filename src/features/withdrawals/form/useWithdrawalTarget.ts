import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import {
  addressCheckQuery,
  changesAddress,
  isSameAddress,
  type KnownAddress,
  networkOfAddress,
  savedAddressesQuery,
} from '@/data/addressBook';
import {
  type CoinNetwork,
  isExplicitlyOpen,
  isStillOpen,
  isValidAddress,
  memoRuleOf,
  networksQuery,
} from '@/data/networks';
import { useIsAnyPending } from '@/data/sending';
import { cleanMemo } from '@/lib/text/removeInvisible';
import { retryUntilLoaded } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { useDelayedTrue } from '@/ui-kit/hooks/useDelayedTrue';
import { useHasStoppedChanging } from '@/ui-kit/hooks/useHasStoppedChanging';
import { toAddressTarget } from '../Withdrawal';

interface TypedTarget {
  readonly coin: string;
  /** Network that the user selected. Null if they selected none. */
  readonly network: CoinNetwork | null;
  /**
   * Selected entry of the address book or of the recent addresses. Its network applies until the
   * user selects another one.
   */
  readonly selected: KnownAddress | null;
  readonly address: string;
  readonly memo: string;
  /**
   * ID of the selected address book entry. Null as soon as the user changes address, memo or
   * network.
   */
  readonly addressId: string | null;
  /** Whether the entry was changed or deleted in the address book after the user selected it. */
  readonly hasEntryChanged: boolean;
}

const emptyTarget = (coin: string, address = ''): TypedTarget => ({
  coin,
  network: null,
  selected: null,
  address,
  memo: '',
  addressId: null,
  hasEntryChanged: false,
});

const targetFromAddress = (coin: string, selected: KnownAddress): TypedTarget => ({
  ...emptyTarget(coin, selected.address),
  selected,
  memo: selected.memo,
  addressId: selected.isRecent ? null : selected.id || null,
});

/** Applies changes of the selected address book entry to the form. */
function applyEntryChanges(
  typed: TypedTarget,
  saved: readonly KnownAddress[] | undefined,
): TypedTarget {
  const { coin, selected, addressId } = typed;
  if (!saved || !selected || addressId === null) return typed;
  // Old entries don't name their coin. The exchange may add it later, and the entry is still the
  // same one.
  const hasSameCoin = (entry: KnownAddress) => (entry.coin || coin) === (selected.coin || coin);
  const entry = saved.find((address) => address.id === addressId && hasSameCoin(address));
  if (entry === selected) return typed;
  if (!entry) return { ...emptyTarget(coin), hasEntryChanged: true };
  return {
    ...targetFromAddress(coin, entry),
    hasEntryChanged: typed.hasEntryChanged || !isSameAddress(entry, selected),
  };
}

/**
 * When the user selects another coin, keeps only the address. The same address can be valid for
 * several coins.
 */
const resetForCoin = (coin: string, typed: TypedTarget): TypedTarget =>
  typed.coin === coin ? typed : emptyTarget(coin, typed.address);

/**
 * Returns the network that the user has selected, or else the network of the selected address, or
 * else the only open network. Null if the user has to select a network.
 */
function findSelectedNetwork(
  networks: readonly CoinNetwork[],
  { coin, network, selected }: TypedTarget,
) {
  if (network !== null) return networks.find(({ name }) => name === network.name) ?? network;
  if (selected !== null) return networkOfAddress(selected, coin, networks);
  const [only, another] = networks.filter((option) => isExplicitlyOpen(option, 'withdraw'));
  return only && !another ? only : null;
}

/** State of network, address and memo. The exchange accepts or rejects them together. */
export function useWithdrawalTarget(coin: string) {
  const [lastTyped, setTyped] = useState(() => emptyTarget(coin));
  const typedForCoin = resetForCoin(coin, lastTyped);
  const { data: saved } = useQuery({
    ...savedAddressesQuery(coin),
    ...retryUntilLoaded,
    enabled: typedForCoin.addressId !== null,
  });
  const typed = applyEntryChanges(typedForCoin, saved);
  if (typed !== typedForCoin) setTyped(typed);
  const { data } = useQuery({ ...networksQuery('withdraw', coin), ...retryUntilLoaded });
  const networks = data ?? [];
  const selectedNetwork = findSelectedNetwork(networks, typed);
  const isOpen = selectedNetwork !== null && isStillOpen(selectedNetwork, networks, 'withdraw');
  const network = isOpen ? selectedNetwork : null;
  const address = typed.address.trim();
  const memoRule = network ? memoRuleOf(network) : 'none';
  // A hidden memo field must not add a memo to the withdrawal.
  const memo = memoRule === 'none' ? '' : cleanMemo(typed.memo);

  /** While a change of the entry is pending, the address may be outdated. */
  const isChanging = useIsAnyPending(changesAddress(typed.addressId ?? '')) || saved === undefined;
  const isUpToDate = typed.addressId === null || !isChanging;
  const isComplete =
    isUpToDate && network !== null && address !== '' && (memo !== '' || memoRule !== 'needed');
  const isFormatValid = network === null || isValidAddress(address, network);
  const target = network && toAddressTarget({ network, address, memo });
  const isSettled = useHasStoppedChanging(`${target?.networkLabel} ${address} ${memo}`);
  const canBeChecked = isComplete && isFormatValid && isSettled;
  const { data: check } = useQuery({
    ...addressCheckQuery(target ?? { networkLabel: '', address, memo }),
    enabled: canBeChecked,
  });
  const isLate = useDelayedTrue(!isUpToDate || (canBeChecked && !check));
  /**
   * If only one network is open, the user types the address for that one. Keep it selected, even if
   * only another one is open later.
   */
  const networkToStore = typed.selected === null && network ? { network } : {};
  const change = (part: Partial<TypedTarget>) =>
    setTyped((current) => ({
      ...resetForCoin(coin, current),
      addressId: null,
      hasEntryChanged: false,
      ...networkToStore,
      ...part,
    }));

  return {
    ...typed,
    network,
    /** Network to display, even while its withdrawals are paused or the networks are loading. */
    displayedNetwork: selectedNetwork,
    isClosed: selectedNetwork !== null && !isOpen && data !== undefined,
    memoRule,
    /** Target that the exchange has accepted. Null as soon as the user changes anything. */
    accepted:
      canBeChecked && network && check?.isAccepted
        ? {
            network,
            address,
            memo,
            saved: typed.addressId === null ? null : typed.selected,
          }
        : null,
    error: !isSettled
      ? undefined
      : !isFormatValid
        ? l10nTranslate('assets_dwAddressFormatError')
        : isLate
          ? l10nTranslate('common_networkError')
          : canBeChecked && check && !check.isAccepted
            ? check.message
            : undefined,
    setAddress: (next: string) => change({ address: next }),
    setMemo: (next: string) => change({ memo: next }),
    /**
     * Clears the memo, as it belongs to the previous network. If the network of a saved address is
     * unknown, its memo stays.
     */
    setNetwork: (next: CoinNetwork) =>
      change({
        network: next,
        ...(selectedNetwork && next.name !== selectedNetwork.name && { memo: '' }),
      }),
    choose: (selected: KnownAddress) => setTyped(targetFromAddress(coin, selected)),
  };
}
