import { type CoinNetwork, precision, readCoinNetwork } from '@/data/markets';
import {
  integer,
  integerOrNull,
  orElse,
  record,
  sumOrNull,
  text,
  textOrEmpty,
  textOrNull,
  unlessEmpty,
} from '@/lib/read';

/** Into the exchange, or out of it. */
export type NetworkWay = 'deposit' | 'withdraw';

const SWITCHES = { deposit: 'depositOpen', withdraw: 'withdrawOpen' } as const;
const OPEN = 1;
const CLOSED = 0;

/** For what the user chooses: only a network that says so is closed. */
export const isNetworkOpen = (network: CoinNetwork, way: NetworkWay): boolean =>
  network[SWITCHES[way]] !== CLOSED;

/** For what the app chooses by itself: only a network that says so is open. */
export const isSurelyOpen = (network: CoinNetwork, way: NetworkWay): boolean =>
  network[SWITCHES[way]] === OPEN;

/** Whether a network that was chosen earlier is still among those of its coin, and open. */
export const isOffered = (
  { name }: CoinNetwork,
  networks: readonly CoinNetwork[],
  way: NetworkWay,
): boolean => networks.some((one) => one.name === name && isNetworkOpen(one, way));

const readFields = record({
  name: text,
  icon: (value) => textOrEmpty(value) || null,
  chainName: textOrNull,
  contractAddress: textOrNull,
  precision: orElse(precision, null),
  depositConfirm: integerOrNull,
  depositMin: sumOrNull,
  withdrawMin: sumOrNull,
  withdrawMax: sumOrNull,
  withdrawMaxDay: sumOrNull,
  withdrawMaxDayNoAuth: sumOrNull,
  /** Without it the memo of a deposit could be missing, so it has to be readable. */
  tagType: unlessEmpty(integer, null),
  regular: textOrNull,
});

/** A network as the exchange offers it now. What it leaves out stays as it was configured. */
export function readOfferedNetwork(value: unknown) {
  const { precision: showPrecision, ...fields } = readFields(value);
  return { ...fields, showPrecision };
}

export type OfferedNetwork = ReturnType<typeof readOfferedNetwork>;

/** Names of networks are written by hand, by several sides: this is what they are compared by. */
export const plainName = (name: string | null) => (name ?? '').trim().toUpperCase();

function join(known: CoinNetwork, offered: OfferedNetwork, way: NetworkWay): CoinNetwork {
  const news = Object.entries(offered).filter(([, value]) => value !== null);
  return {
    ...known,
    ...Object.fromEntries(news),
    // The least amount is that of today: none offered means that there is none.
    [`${way}Min`]: offered[`${way}Min`],
    // Requests for addresses and fees name the network as it was configured.
    name: known.name,
    mainChainName: offered.name,
    mainChainSymbol: offered.chainName ?? known.mainChainSymbol,
    network: offered.name,
    [SWITCHES[way]]: OPEN,
  };
}

const isOn = ({ mainChainName, chainName, network }: CoinNetwork, chain: string): boolean =>
  [mainChainName, chainName, network].map(plainName).includes(chain);

/**
 * The configured networks of a coin with what the exchange offers now: what it no longer names is
 * closed, what it has added comes last. Requests will call that by its bare name, so it is left out
 * unless `canBeNamed` says that this name is its own.
 */
export function joinNetworks(
  configured: readonly CoinNetwork[],
  offered: readonly OfferedNetwork[],
  way: NetworkWay,
  canBeNamed: (name: string) => boolean,
): CoinNetwork[] {
  const byName = new Map<string, OfferedNetwork>();
  for (const one of offered) {
    const name = plainName(one.name);
    if (name !== '' && !byName.has(name)) byName.set(name, one);
  }
  const mainChains = new Set(configured.map(({ mainChainName }) => plainName(mainChainName)));
  /**
   * By its chain, or else as requests call it: "BTC" on "Bitcoin". Not where that means another one's chain: whoever
   * pays in there would send his coins to an address of this one, and lose them.
   */
  const offeredName = (known: CoinNetwork) => {
    const [chain, own] = [plainName(known.mainChainName), plainName(known.name)];
    const offer = byName.has(chain) || mainChains.has(own) ? undefined : byName.get(own);
    const isAnothers = (name: string) =>
      name !== '' && !isOn(known, name) && configured.some((other) => isOn(other, name));
    return offer && ![own, plainName(offer.chainName)].some(isAnothers) ? own : chain;
  };
  const names = new Set(configured.map(offeredName));
  /** What is configured by the name of its chain as well is there already. */
  const chains = new Set(
    [...byName].flatMap(([name, { chainName }]) => (names.has(name) ? [plainName(chainName)] : [])),
  );
  const taken = new Set<string>();
  const joined = configured.flatMap((known) => {
    const name = offeredName(known);
    const offer = byName.get(name);
    if (taken.has(name) || (!offer && name !== '' && chains.has(name))) return [];
    if (!offer) return [{ ...known, [SWITCHES[way]]: CLOSED }];
    taken.add(name);
    return [join(known, offer, way)];
  });
  const added = [...byName]
    .filter(([name, offer]) => !taken.has(name) && canBeNamed(offer.name))
    .map(([, offer]) =>
      join(readCoinNetwork({ name: offer.name, showName: offer.name }), offer, way),
    );
  return [...joined, ...added];
}
