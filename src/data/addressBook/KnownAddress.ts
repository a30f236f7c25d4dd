import { type CoinNetwork, normalizeName } from '@/data/networks';
import { idOrEmpty, integerOrNull, lenientList, record, scalarText, textOrEmpty } from '@/lib/read';
import { addressWithoutMemo } from '@/lib/text/addressWithoutMemo';

/** Address outside the exchange that the user has saved, or has recently sent coins to. */
export interface KnownAddress {
  /** Empty if the exchange sends none. Such an entry can't be changed. */
  readonly id: string;
  readonly isRecent: boolean;
  /** Name of the network in requests. For recent addresses it may be the name of the coin. */
  readonly symbol: string;
  /** Empty for recent addresses, and for old ones that only have a `symbol`. */
  readonly coin: string;
  /** Displayed name of the network. */
  readonly chain: string;
  readonly address: string;
  readonly memo: string;
  readonly remark: string;
  readonly isTrusted: boolean;
}

const TRUSTED = 1;
/** Some records contain this instead of an empty memo. */
const NO_MEMO = '--';

function separateMemo(storedAddress: string, storedMemo: string) {
  const memo = storedMemo.trim() === NO_MEMO ? '' : storedMemo.trim();
  return { address: addressWithoutMemo(storedAddress.trim(), memo), memo };
}

const readSavedFields = record({
  id: idOrEmpty,
  symbol: textOrEmpty,
  symbolV2: textOrEmpty,
  mainChain: textOrEmpty,
  address: scalarText,
  label: textOrEmpty,
  trustType: integerOrNull,
  toMemo: textOrEmpty,
});

/**
 * Old records contain coin and network in one text: "USDT(TRC20)". The first part can also be the
 * name of the network, as in "USDTERC20(ERC20)".
 */
const COIN_AND_NETWORK = /^(\w+)\((.*)\)$/;

export const readSavedAddress = (value: unknown): KnownAddress => {
  const saved = readSavedFields(value);
  const [, symbol = saved.symbol, chain = ''] = COIN_AND_NETWORK.exec(saved.symbol.trim()) ?? [];
  return {
    id: saved.id,
    isRecent: false,
    symbol,
    coin: saved.symbolV2,
    chain: saved.mainChain || chain,
    ...separateMemo(saved.address, saved.toMemo),
    remark: saved.label,
    isTrusted: saved.trustType === TRUSTED,
  };
};

const readRecentFields = record({
  id: idOrEmpty,
  symbol: textOrEmpty,
  address: scalarText,
  memo: textOrEmpty,
  displayChainName: textOrEmpty,
  remark: textOrEmpty,
});

export const readRecentAddresses = lenientList((value: unknown): KnownAddress => {
  const recent = readRecentFields(value);
  return {
    id: recent.id,
    isRecent: true,
    symbol: recent.symbol,
    coin: '',
    chain: recent.displayChainName,
    ...separateMemo(recent.address, recent.memo),
    remark: recent.remark,
    isTrusted: false,
  };
});

/**
 * Returns whether two entries, such as a saved and a recent one, are the same address. Compares
 * their networks by `symbol` if one of them has no `chain`.
 */
export function isSameAddress(one: KnownAddress, other: KnownAddress): boolean {
  const field = one.chain && other.chain ? 'chain' : 'symbol';
  return (
    normalizeName(one[field]) === normalizeName(other[field]) &&
    one.address === other.address &&
    one.memo === other.memo
  );
}

/**
 * Returns whether an address was saved for the coin `searchedCoin`. Most saved addresses name their
 * coin; otherwise the symbol can be the coin, or the displayed name of one of its networks. A
 * symbol that is the exact `name` of one of the networks always counts. Part of it isn't enough:
 * "USDTSOL" is not an address for SOL.
 */
export function isAddressForCoin(
  { coin, symbol }: KnownAddress,
  searchedCoin: string,
  networks: readonly CoinNetwork[],
): boolean {
  const [name = ''] = normalizeName(symbol).split('(', 1);
  if ([normalizeName(coin), coin ? '' : name].includes(normalizeName(searchedCoin))) return true;
  return networks.some((network) =>
    [network.name, coin ? '' : network.showName].some(
      (networkName) => networkName && normalizeName(networkName) === name,
    ),
  );
}

/**
 * Returns the network that an address was saved for. The same address may exist on several
 * networks, so returns null if there is any doubt.
 */
export function networkOfAddress(
  { chain, symbol }: Pick<KnownAddress, 'chain' | 'symbol'>,
  coin: string,
  networks: readonly CoinNetwork[],
): CoinNetwork | null {
  const networksOnChain = networks.filter(
    ({ mainChainName }) => chain && normalizeName(mainChainName) === normalizeName(chain),
  );
  const found =
    networksOnChain.length > 0 ? networksOnChain : networksNamed({ chain, symbol }, coin, networks);
  return found.length === 1 ? (found[0] ?? null) : null;
}

function networksNamed(
  { chain, symbol }: Pick<KnownAddress, 'chain' | 'symbol'>,
  coin: string,
  networks: readonly CoinNetwork[],
): readonly CoinNetwork[] {
  const searchedName = normalizeName(symbol);
  const names = networks.map(({ name }) => normalizeName(name));
  // A network can have the same name as its coin. "USDT" is therefore ambiguous if there is also a
  // "USDTERC20", or if the address names a chain that no network has.
  const isAmbiguous =
    searchedName === normalizeName(coin) &&
    (chain !== '' || names.some((name) => name !== searchedName && name.startsWith(searchedName)));
  return isAmbiguous ? [] : networks.filter((_, index) => names[index] === searchedName);
}

declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    addressBookEntry: KnownAddress;
  }
}
