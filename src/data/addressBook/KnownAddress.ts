import { type CoinNetwork, plainName } from '@/data/networks';
import { idOrEmpty, integerOrNull, lenientList, record, textForm, textOrEmpty } from '@/lib/read';
import { addressWithoutMemo } from '@/lib/text/addressWithoutMemo';

/** An address outside the exchange that the user has saved, or has sent something to. */
export interface KnownAddress {
  /** Empty where the exchange names none: such an entry can't be changed. */
  readonly id: string;
  readonly isRecent: boolean;
  /** What requests name its network by; of recent ones it may be the coin's name. */
  readonly symbol: string;
  /** Empty for recent ones, and for old ones that name none: only their symbol tells. */
  readonly coin: string;
  /** The network's name for users. */
  readonly chain: string;
  readonly address: string;
  readonly memo: string;
  readonly remark: string;
  readonly isTrusted: boolean;
}

const TRUSTED = 1;
/** Some records say so that they have none. */
const NO_MEMO = '--';

function separate(stored: string, storedMemo: string) {
  const memo = storedMemo.trim() === NO_MEMO ? '' : storedMemo.trim();
  return { address: addressWithoutMemo(stored.trim(), memo), memo };
}

const readSavedFields = record({
  id: idOrEmpty,
  symbol: textOrEmpty,
  symbolV2: textOrEmpty,
  mainChain: textOrEmpty,
  address: textForm,
  label: textOrEmpty,
  trustType: integerOrNull,
  toMemo: textOrEmpty,
});

/** Old records have one text for both, "USDT(TRC20)". Its first part can be a network's name, as in "USDTERC20(ERC20)". */
const OF_BOTH = /^(\w+)\((.*)\)$/;

export const readSavedAddress = (value: unknown): KnownAddress => {
  const saved = readSavedFields(value);
  const [, symbol = saved.symbol, chain = ''] = OF_BOTH.exec(saved.symbol.trim()) ?? [];
  return {
    id: saved.id,
    isRecent: false,
    symbol,
    coin: saved.symbolV2,
    chain: saved.mainChain || chain,
    ...separate(saved.address, saved.toMemo),
    remark: saved.label,
    isTrusted: saved.trustType === TRUSTED,
  };
};

const readRecentFields = record({
  id: idOrEmpty,
  symbol: textOrEmpty,
  address: textForm,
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
    ...separate(recent.address, recent.memo),
    remark: recent.remark,
    isTrusted: false,
  };
});

/** One place on both lists. Where only its symbol tells the network, that has to be the same. */
export function isSameAddress(one: KnownAddress, other: KnownAddress): boolean {
  const by = one.chain && other.chain ? 'chain' : 'symbol';
  return (
    plainName(one[by]) === plainName(other[by]) &&
    one.address === other.address &&
    one.memo === other.memo
  );
}

/**
 * Most saved ones name their coin. Of the others the symbol tells: it is the coin, or what one of its
 * networks is called, or shown as. "USDTSOL" has the name of SOL in it, and isn't it.
 */
export function isOfCoin(
  { coin, symbol }: KnownAddress,
  wanted: string,
  networks: readonly CoinNetwork[],
): boolean {
  const [name = ''] = plainName(symbol).split('(', 1);
  if ([plainName(coin), coin ? '' : name].includes(plainName(wanted))) return true;
  return networks.some((network) =>
    [network.name, coin ? '' : network.showName].some((own) => own && plainName(own) === name),
  );
}

/**
 * The network that an address was saved for. The same address may exist on several: where its own
 * can't be told for sure, there is none.
 */
export function networkOf(
  { chain, symbol }: Pick<KnownAddress, 'chain' | 'symbol'>,
  coin: string,
  networks: readonly CoinNetwork[],
): CoinNetwork | null {
  const ofChain = networks.filter(
    ({ mainChainName }) => chain && plainName(mainChainName) === plainName(chain),
  );
  const found = ofChain.length > 0 ? ofChain : named({ chain, symbol }, coin, networks);
  return found.length === 1 ? (found[0] ?? null) : null;
}

function named(
  { chain, symbol }: Pick<KnownAddress, 'chain' | 'symbol'>,
  coin: string,
  networks: readonly CoinNetwork[],
): readonly CoinNetwork[] {
  const wanted = plainName(symbol);
  const names = networks.map(({ name }) => plainName(name));
  // One network of a coin may be called like the coin: beside "USDTERC20", or another chain, "USDT" says nothing.
  const saysNothing =
    wanted === plainName(coin) &&
    (chain !== '' || names.some((name) => name !== wanted && name.startsWith(wanted)));
  return saysNothing ? [] : networks.filter((_, place) => names[place] === wanted);
}

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    addressBookEntry: KnownAddress;
  }
}
