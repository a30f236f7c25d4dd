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

interface Typed {
  readonly coin: string;
  /** Network that the user selected. Null if they selected none. */
  readonly network: CoinNetwork | null;
  /**
   * Selected entry of the address book or of the recent addresses. Its network applies until the
   * user selects another one.
   */
  readonly known: KnownAddress | null;
  readonly address: string;
  readonly memo: string;
  /**
   * Id of the selected address book entry. Null as soon as the user changes address, memo or
   * network.
   */
  readonly addressId: string | null;
  /** Whether the entry was changed or deleted in the address book after the user selected it. */
  readonly isCorrected: boolean;
}

const begin = (coin: string, address = ''): Typed => ({
  coin,
  network: null,
  known: null,
  address,
  memo: '',
  addressId: null,
  isCorrected: false,
});

const take = (coin: string, known: KnownAddress): Typed => ({
  ...begin(coin, known.address),
  known,
  memo: known.memo,
  addressId: known.isRecent ? null : known.id || null,
});

/** Applies changes of the selected address book entry to the form. */
function asSaved(typed: Typed, saved: readonly KnownAddress[] | undefined): Typed {
  const { coin, known, addressId } = typed;
  if (!saved || !known || addressId === null) return typed;
  // Old entries don't name their coin. The exchange may add it later, and the entry is still the
  // same one.
  const isOfSame = (one: KnownAddress) => (one.coin || coin) === (known.coin || coin);
  const entry = saved.find((one) => one.id === addressId && isOfSame(one));
  if (entry === known) return typed;
  if (!entry) return { ...begin(coin), isCorrected: true };
  return { ...take(coin, entry), isCorrected: typed.isCorrected || !isSameAddress(entry, known) };
}

/**
 * When the user selects another coin, keeps only the address. The same address can be valid for
 * several coins.
 */
const keptFor = (coin: string, typed: Typed): Typed =>
  typed.coin === coin ? typed : begin(coin, typed.address);

/**
 * Returns the selected network, that of the address book entry, or the only open one. Null if the
 * user has to select a network.
 */
function wantedNetwork(networks: readonly CoinNetwork[], { coin, network, known }: Typed) {
  if (network !== null) return networks.find(({ name }) => name === network.name) ?? network;
  if (known !== null) return networkOfAddress(known, coin, networks);
  const [only, another] = networks.filter((one) => isExplicitlyOpen(one, 'withdraw'));
  return only && !another ? only : null;
}

/** State of network, address and memo. The exchange accepts or rejects them together. */
export function useWithdrawalTarget(coin: string) {
  const [latest, setTyped] = useState(() => begin(coin));
  const chosen = keptFor(coin, latest);
  const { data: saved } = useQuery({
    ...savedAddressesQuery(coin),
    ...retryUntilLoaded,
    enabled: chosen.addressId !== null,
  });
  const typed = asSaved(chosen, saved);
  if (typed !== chosen) setTyped(typed);
  const { data } = useQuery({ ...networksQuery('withdraw', coin), ...retryUntilLoaded });
  const networks = data ?? [];
  const wanted = wantedNetwork(networks, typed);
  const isOpen = wanted !== null && isStillOpen(wanted, networks, 'withdraw');
  const network = isOpen ? wanted : null;
  const address = typed.address.trim();
  const memoRule = network ? memoRuleOf(network) : 'none';
  // A hidden memo field must not add a memo to the withdrawal.
  const memo = memoRule === 'none' ? '' : cleanMemo(typed.memo);

  /** While a change of the entry is pending, the address may be outdated. */
  const isChanging = useIsAnyPending(changesAddress(typed.addressId ?? '')) || saved === undefined;
  const isCurrent = typed.addressId === null || !isChanging;
  const isWhole =
    isCurrent && network !== null && address !== '' && (memo !== '' || memoRule !== 'needed');
  const fits = network === null || isValidAddress(address, network);
  const target = network && toAddressTarget({ network, address, memo });
  const isSettled = useHasStoppedChanging(`${target?.networkLabel} ${address} ${memo}`);
  const canBeAsked = isWhole && fits && isSettled;
  const { data: answer } = useQuery({
    ...addressCheckQuery(target ?? { networkLabel: '', address, memo }),
    enabled: canBeAsked,
  });
  const isLate = useDelayedTrue(!isCurrent || (canBeAsked && !answer));
  /**
   * If only one network is open, the user types the address for that one. Keep it selected, even if
   * only another one is open later.
   */
  const meant = typed.known === null && network ? { network } : {};
  const change = (part: Partial<Typed>) =>
    setTyped((now) => ({
      ...keptFor(coin, now),
      addressId: null,
      isCorrected: false,
      ...meant,
      ...part,
    }));

  return {
    ...typed,
    network,
    /**
     * Network to display. No other one replaces it while its withdrawals are paused or the networks
     * are loading.
     */
    shownNetwork: wanted,
    isClosed: wanted !== null && !isOpen && data !== undefined,
    memoRule,
    /** Target that the exchange has accepted. Null as soon as the user changes anything. */
    accepted:
      canBeAsked && network && answer?.isAccepted
        ? {
            network,
            address,
            memo,
            saved: typed.addressId === null ? null : typed.known,
          }
        : null,
    error: !isSettled
      ? undefined
      : !fits
        ? l10nTranslate('assets_dwAddressFormatError')
        : isLate
          ? l10nTranslate('common_networkError')
          : canBeAsked && answer && !answer.isAccepted
            ? answer.message
            : undefined,
    setAddress: (next: string) => change({ address: next }),
    setMemo: (next: string) => change({ memo: next }),
    /**
     * Clears the memo, as it belongs to the previous network. If the network of a saved address is
     * unknown, its memo stays.
     */
    setNetwork: (next: CoinNetwork) =>
      change({ network: next, ...(wanted && next.name !== wanted.name && { memo: '' }) }),
    choose: (known: KnownAddress) => setTyped(take(coin, known)),
  };
}
