import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { addressCheckQuery, type KnownAddress, networkOf } from '@/data/addressBook';
import {
  type CoinNetwork,
  fitsNetwork,
  isNetworkOpen,
  memoRuleOf,
  networksQuery,
} from '@/data/coinNetworks';
import { untilLoaded } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { useIsSettled } from '@/views/addressBook';

interface Typed {
  /** The `name` of the network; undefined while the only open one will do, null for none. */
  readonly network: string | null | undefined;
  readonly address: string;
  readonly memo: string;
  /** Of the address book: it holds as long as nothing of it is changed. */
  readonly addressId: string | null;
}

const EMPTY: Typed = { network: undefined, address: '', memo: '', addressId: null };

function findNetwork(networks: readonly CoinNetwork[], wanted: string | null | undefined) {
  const open = networks.filter((one) => isNetworkOpen(one, 'withdraw'));
  if (wanted === undefined) return open.length === 1 ? (open[0] ?? null) : null;
  return open.find(({ name }) => name === wanted) ?? null;
}

/** Where a coin shall go: network, address and memo belong together, and the exchange checks them so. */
export function useTarget(coin: string) {
  const [typed, setTyped] = useState(EMPTY);
  const { data: networks = [] } = useQuery({ ...networksQuery('withdraw', coin), ...untilLoaded });
  const network = findNetwork(networks, typed.network);
  const address = typed.address.trim();
  const memoRule = network ? memoRuleOf(network) : 'none';
  // What isn't on screen isn't sent.
  const memo = memoRule === 'none' ? '' : typed.memo.trim();

  const isWhole = network !== null && address !== '' && (memo !== '' || memoRule !== 'needed');
  const fits = network === null || fitsNetwork(address, network);
  const symbol = network?.showName || network?.name || '';
  const isSettled = useIsSettled(`${symbol} ${address} ${memo}`);
  const canBeAsked = isWhole && fits && isSettled;
  const { data: answer } = useQuery({
    ...addressCheckQuery({ symbol, address, memo }),
    enabled: canBeAsked,
  });
  const change = (part: Partial<Typed>) => setTyped({ ...typed, addressId: null, ...part });

  return {
    ...typed,
    network,
    memoRule,
    /** Only what the exchange has accepted, as it stands. */
    accepted:
      canBeAsked && network && answer?.isAccepted
        ? { network, address, memo, addressId: typed.addressId }
        : null,
    error: !isSettled
      ? undefined
      : !fits
        ? l10nTranslate('assets_dwAddressFormatError')
        : canBeAsked && answer && !answer.isAccepted
          ? answer.message
          : undefined,
    setAddress: (next: string) => change({ address: next }),
    setMemo: (next: string) => change({ memo: next }),
    setNetwork: ({ name }: CoinNetwork) =>
      change({ network: name, ...(name !== network?.name && { memo: '' }) }),
    /** An address brings its own network; where that can't be told, the user chooses. */
    choose: (known: KnownAddress) =>
      setTyped({
        network: networkOf(known, networks)?.name ?? null,
        address: known.address,
        memo: known.memo,
        addressId: known.isRecent ? null : known.id,
      }),
    networks,
  };
}
