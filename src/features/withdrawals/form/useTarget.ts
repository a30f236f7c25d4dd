import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import {
  addressCheckQuery,
  changesAddress,
  isSameAddress,
  type KnownAddress,
  networkOf,
  savedAddressesQuery,
} from '@/data/addressBook';
import {
  type CoinNetwork,
  fitsNetwork,
  isOffered,
  isSurelyOpen,
  memoRuleOf,
  networksQuery,
} from '@/data/networks';
import { useIsAnyUnderWay } from '@/data/sending';
import { trimUnseen } from '@/lib/text/withoutUnseen';
import { untilLoaded } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { useIsSettled } from '@/ui-kit/hooks/useIsSettled';
import { useLasts } from '@/ui-kit/hooks/useLasts';
import { targetOf } from '../Withdrawal';

interface Typed {
  readonly coin: string;
  /** The one that the user has chosen. */
  readonly network: CoinNetwork | null;
  /** The entry of the address book whose network counts until another one is chosen. */
  readonly known: KnownAddress | null;
  readonly address: string;
  readonly memo: string;
  /** Of the address book: it holds as long as nothing of it is changed. */
  readonly addressId: string | null;
  /** The address book had another place under it when it was chosen. */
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

/** Whoever corrects an entry of the address book means the form that was filled from it, too. */
function asSaved(typed: Typed, saved: readonly KnownAddress[] | undefined): Typed {
  const { coin, known, addressId } = typed;
  if (!saved || !known || addressId === null) return typed;
  // An old entry that names no coin was chosen as one of this coin, and may name it from now on.
  const isOfSame = (one: KnownAddress) => (one.coin || coin) === (known.coin || coin);
  const entry = saved.find((one) => one.id === addressId && isOfSame(one));
  if (entry === known) return typed;
  if (!entry) return { ...begin(coin), isCorrected: true };
  return { ...take(coin, entry), isCorrected: typed.isCorrected || !isSameAddress(entry, known) };
}

/** An address may serve several coins; all else was meant for the one that stood beside it. */
const keptFor = (coin: string, typed: Typed): Typed =>
  typed.coin === coin ? typed : begin(coin, typed.address);

/** An address brings its own network; where that can't be told the user chooses. */
function wantedNetwork(networks: readonly CoinNetwork[], { coin, network, known }: Typed) {
  if (network !== null) return networks.find(({ name }) => name === network.name) ?? network;
  if (known !== null) return networkOf(known, coin, networks);
  const [only, another] = networks.filter((one) => isSurelyOpen(one, 'withdraw'));
  return only && !another ? only : null;
}

/** Where a coin shall go: network, address and memo belong together, and the exchange checks them so. */
export function useTarget(coin: string) {
  const [latest, setTyped] = useState(() => begin(coin));
  const chosen = keptFor(coin, latest);
  const { data: saved } = useQuery({
    ...savedAddressesQuery(coin),
    ...untilLoaded,
    enabled: chosen.addressId !== null,
  });
  const typed = asSaved(chosen, saved);
  if (typed !== chosen) setTyped(typed);
  const { data } = useQuery({ ...networksQuery('withdraw', coin), ...untilLoaded });
  const networks = data ?? [];
  const wanted = wantedNetwork(networks, typed);
  const isOpen = wanted !== null && isOffered(wanted, networks, 'withdraw');
  const network = isOpen ? wanted : null;
  const address = typed.address.trim();
  const memoRule = network ? memoRuleOf(network) : 'none';
  // What isn't on screen isn't sent.
  const memo = memoRule === 'none' ? '' : trimUnseen(typed.memo);

  /** While it is being changed, nobody knows whether this is still the one that was chosen. */
  const isChanging = useIsAnyUnderWay(changesAddress(typed.addressId ?? '')) || saved === undefined;
  const isCurrent = typed.addressId === null || !isChanging;
  const isWhole =
    isCurrent && network !== null && address !== '' && (memo !== '' || memoRule !== 'needed');
  const fits = network === null || fitsNetwork(address, network);
  const target = network && targetOf({ network, address, memo });
  const isSettled = useIsSettled(`${target?.networkLabel} ${address} ${memo}`);
  const canBeAsked = isWhole && fits && isSettled;
  const { data: answer } = useQuery({
    ...addressCheckQuery(target ?? { networkLabel: '', address, memo }),
    enabled: canBeAsked,
  });
  const isLate = useLasts(!isCurrent || (canBeAsked && !answer));
  /** What is typed beside the only open network is meant for it: another one may open in its place. */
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
    /** No other one takes its place while nothing can be sent on it, or nobody knows. */
    shownNetwork: wanted,
    isClosed: wanted !== null && !isOpen && data !== undefined,
    memoRule,
    /** Only what the exchange has accepted, as it stands. */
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
    /** Where none was found for a saved address, its memo stays. */
    setNetwork: (next: CoinNetwork) =>
      change({ network: next, ...(wanted && next.name !== wanted.name && { memo: '' }) }),
    choose: (known: KnownAddress) => setTyped(take(coin, known)),
  };
}
