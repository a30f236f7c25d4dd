import { type CoinNetwork, precision, readCoinNetwork } from '@/data/markets';
import {
  integer,
  integerOrNull,
  looseDecimalOrNull,
  orElse,
  record,
  text,
  textOrEmpty,
  textOrNull,
  unlessEmpty,
} from '@/lib/read';

/** Into the exchange, or out of it. */
export type PaymentDirection = 'deposit' | 'withdraw';

const OPEN_FIELDS = { deposit: 'depositOpen', withdraw: 'withdrawOpen' } as const;
const OPEN = 1;
const CLOSED = 0;

/** For networks that the user chooses: returns false only if the network is explicitly closed. */
export const isNetworkOpen = (network: CoinNetwork, direction: PaymentDirection): boolean =>
  network[OPEN_FIELDS[direction]] !== CLOSED;

/**
 * Stricter than `isNetworkOpen`: returns false if the exchange doesn't send whether the network is
 * open. For networks that the app chooses automatically, and for the list of available coins.
 */
export const isExplicitlyOpen = (network: CoinNetwork, direction: PaymentDirection): boolean =>
  network[OPEN_FIELDS[direction]] === OPEN;

/** Returns whether a network that was chosen earlier still exists and is open. */
export const isStillOpen = (
  { name }: CoinNetwork,
  networks: readonly CoinNetwork[],
  direction: PaymentDirection,
): boolean =>
  networks.some((network) => network.name === name && isNetworkOpen(network, direction));

const readFields = record({
  name: text,
  icon: (value) => textOrEmpty(value) || null,
  chainName: textOrNull,
  contractAddress: textOrNull,
  precision: orElse(precision, null),
  depositConfirm: integerOrNull,
  depositMin: looseDecimalOrNull,
  withdrawMin: looseDecimalOrNull,
  withdrawMax: looseDecimalOrNull,
  withdrawMaxDay: looseDecimalOrNull,
  withdrawMaxDayNoAuth: looseDecimalOrNull,
  /**
   * Whether deposits need a memo. An unreadable value rejects the network, as a deposit without its
   * memo is lost.
   */
  tagType: unlessEmpty(integer, null),
  regular: textOrNull,
});

/**
 * Reads a network as the exchange offers it now. Fields that the exchange leaves out keep their
 * configured value.
 */
export function readOfferedNetwork(value: unknown) {
  const { precision: showPrecision, ...fields } = readFields(value);
  return { ...fields, showPrecision };
}

export type OfferedNetwork = ReturnType<typeof readOfferedNetwork>;

/** Normalizes a network's name for comparison. The names are typed by hand in several places. */
export const normalizeName = (name: string | null) => (name ?? '').trim().toUpperCase();

function join(
  network: CoinNetwork,
  offered: OfferedNetwork,
  direction: PaymentDirection,
): CoinNetwork {
  const offeredFields = Object.entries(offered).filter(([, value]) => value !== null);
  return {
    ...network,
    ...Object.fromEntries(offeredFields),
    // Don't fall back to the configured minimum: if the offer has none, there is none.
    [`${direction}Min`]: offered[`${direction}Min`],
    // Requests for addresses and fees need the configured name.
    name: network.name,
    mainChainName: offered.name,
    mainChainSymbol: offered.chainName ?? network.mainChainSymbol,
    network: offered.name,
    [OPEN_FIELDS[direction]]: OPEN,
  };
}

const isOnChain = ({ mainChainName, chainName, network }: CoinNetwork, chain: string): boolean =>
  [mainChainName, chainName, network].map(normalizeName).includes(chain);

/**
 * Combines a coin's configured networks with the networks that the exchange offers now. Networks
 * that are no longer offered are closed, and new networks are added at the end.
 *
 * A new network has no configured name for requests, so they use the name in the offer. The network
 * is left out if this name could also mean another coin or network: `isUnambiguous` is false then.
 */
export function joinNetworks(
  configured: readonly CoinNetwork[],
  offered: readonly OfferedNetwork[],
  direction: PaymentDirection,
  isUnambiguous: (name: string) => boolean,
): CoinNetwork[] {
  const byName = new Map<string, OfferedNetwork>();
  for (const offer of offered) {
    const name = normalizeName(offer.name);
    if (name !== '' && !byName.has(name)) byName.set(name, offer);
  }
  const mainChains = new Set(configured.map(({ mainChainName }) => normalizeName(mainChainName)));
  /**
   * Returns the name under which a configured network is offered: its chain, or else its name in
   * requests, such as "BTC" on "Bitcoin". The latter must not be the chain of another network:
   * deposits there would be sent to an address on the wrong network, and be lost.
   */
  const offeredName = (network: CoinNetwork) => {
    const [chain, requestName] = [
      normalizeName(network.mainChainName),
      normalizeName(network.name),
    ];
    const offer =
      byName.has(chain) || mainChains.has(requestName) ? undefined : byName.get(requestName);
    const belongsToAnother = (name: string) =>
      name !== '' &&
      !isOnChain(network, name) &&
      configured.some((other) => isOnChain(other, name));
    return offer && ![requestName, normalizeName(offer.chainName)].some(belongsToAnother)
      ? requestName
      : chain;
  };
  const offeredNames = new Set(configured.map(offeredName));
  /**
   * Full chain names of the matched offers. A network that is configured under such a name is a
   * duplicate.
   */
  const matchedChains = new Set(
    [...byName].flatMap(([name, { chainName }]) =>
      offeredNames.has(name) ? [normalizeName(chainName)] : [],
    ),
  );
  const joinedNames = new Set<string>();
  const joined = configured.flatMap((network) => {
    const name = offeredName(network);
    const offer = byName.get(name);
    if (joinedNames.has(name) || (!offer && name !== '' && matchedChains.has(name))) return [];
    if (!offer) return [{ ...network, [OPEN_FIELDS[direction]]: CLOSED }];
    joinedNames.add(name);
    return [join(network, offer, direction)];
  });
  const added = [...byName]
    .filter(([name, offer]) => !joinedNames.has(name) && isUnambiguous(offer.name))
    .map(([, offer]) =>
      join(readCoinNetwork({ name: offer.name, showName: offer.name }), offer, direction),
    );
  return [...joined, ...added];
}
