import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { balanceOf, balanceQueries, type CoinBalance } from '@/data/assets/accounts';
import { type CoinNetwork, findCoin, platformSwitch, readCoinNetwork } from '@/data/markets';
import { lenientDictionary, orElse, record, requiredList, text } from '@/lib/read';
import { findKeyIgnoringCase } from '@/lib/text/findKeyIgnoringCase';
import { withTimeout } from '@/lib/withTimeout';
import { dataOrThrow, get, MAX_CACHED_AGE_MS, responseIsSuccess, shortCacheTime } from '@/net/http';
import {
  joinNetworks,
  normalizeName,
  type OfferedNetwork,
  type PaymentDirection,
  readOfferedNetwork,
} from './joinNetworks';
import {
  coinOfNetwork,
  loadNetworkConfiguration,
  meansAnotherCoin,
  type NetworksByCoin,
} from './networkConfiguration';

const coinsPath = (direction: PaymentDirection) => `/spot/api/transaction/${direction}/coins`;

const readCoins = requiredList(record({ name: text }));

/** Names of the coins for which deposits or withdrawals are open. */
export const openCoinsQuery = (direction: PaymentDirection) =>
  queryOptions({
    ...shortCacheTime,
    queryKey: ['openCoins', direction],
    staleTime: 0,
    queryFn: async ({ signal }): Promise<ReadonlySet<string>> => {
      const coins = dataOrThrow(await get(coinsPath(direction), { read: readCoins, signal }));
      return new Set(coins.map(({ name }) => name.trim().toUpperCase()));
    },
  });

/** Finds the coin of a network. Some saved addresses contain only the name of their network. */
export const coinOfNetworkQuery = (name: string) =>
  queryOptions({
    queryKey: ['coinOfNetwork', name],
    queryFn: async () => coinOfNetwork(name, (await loadNetworkConfiguration()).networks),
  });

/**
 * Returns whether USDT's original network, Omni, is hidden: only if this old setting is "0", not if
 * it is missing.
 */
const hidesOmni = () => platformSwitch('usdt_open_omni') === '0';

/** For a coin without configured networks: the coin itself counts as its only network. */
const ownNetwork = (balance: CoinBalance): CoinNetwork => ({
  ...readCoinNetwork({}),
  name: balance.coinName,
  showName: balance.coinName,
  mainChainName: balance.coinName,
  mainChainSymbol: balance.coinName,
  showPrecision: findCoin(balance.coinName)?.showPrecision ?? null,
  depositOpen: balance.depositOpen,
  depositMin: balance.depositMin,
  withdrawOpen: balance.withdrawOpen,
});

const readConfigured = orElse(lenientDictionary(readCoinNetwork), {});

/**
 * Returns the network with a name for requests and one for display. A display name that belongs to
 * another coin or network is replaced. Empty if no name is left.
 */
function withUniqueNames(network: CoinNetwork, isTaken: (name: string) => boolean): CoinNetwork[] {
  const displayName = network.showName && !isTaken(network.showName) ? network.showName : null;
  const requestName = network.name || displayName;
  return requestName
    ? [{ ...network, name: requestName, showName: displayName ?? requestName }]
    : [];
}

const hasName = ({ name, showName }: CoinNetwork, searchedName: string) =>
  [name, showName].map(normalizeName).includes(normalizeName(searchedName));

const networksOf = (coin: string, networks: NetworksByCoin) =>
  readConfigured(networks[findKeyIgnoringCase(networks, coin)]);

async function configuredNetworks(coin: string, networks: NetworksByCoin, client: QueryClient) {
  const all = Object.entries(networksOf(coin, networks));
  const belongsToAnother = (network: CoinNetwork, name: string) =>
    all.some(([, other]) => other !== network && hasName(other, name));
  const configured = all
    .filter(([key]) => !(coin === 'USDT' && key === 'USDT' && hidesOmni()))
    .flatMap(([, network]) =>
      withUniqueNames(
        network,
        (name) => meansAnotherCoin(name, coin, networks) || belongsToAnother(network, name),
      ),
    );
  if (configured.length > 0) return configured;
  const account = await client.fetchQuery({ ...balanceQueries.spot, staleTime: MAX_CACHED_AGE_MS });
  const balance = balanceOf(account, coin);
  return balance ? [ownNetwork(balance)] : [];
}

const readNetworks = requiredList(readOfferedNetwork);

const isConfigured = (offered: OfferedNetwork, configured: readonly CoinNetwork[]) =>
  configured.some(({ mainChainName, name }) =>
    [mainChainName, name].map(normalizeName).includes(normalizeName(offered.name)),
  );

const TIMEOUT_MS = 5000;

/**
 * The networks of a coin as the exchange offers them now, including closed ones. If it doesn't
 * respond, the last known or the configured networks are used, and the exchange decides when the
 * user deposits or withdraws.
 */
export const networksQuery = (direction: PaymentDirection, coin: string) =>
  queryOptions({
    ...shortCacheTime,
    queryKey: ['coinNetworks', direction, coin],
    staleTime: 0,
    queryFn: async ({ signal, client, queryKey }): Promise<readonly CoinNetwork[]> => {
      const path = `${coinsPath(direction)}/${encodeURIComponent(coin)}/networks`;
      const offered = get(path, { read: readNetworks, signal });
      const offeredInTime = withTimeout(offered, TIMEOUT_MS).catch(() => null);
      const { networks, isCurrent, lateUpdate } = await loadNetworkConfiguration();
      void lateUpdate?.then(async (hasArrived) => {
        if (!hasArrived) return;
        // Wait for the request in flight, otherwise it would count as the reloaded result.
        await client.ensureQueryData({ queryKey }).catch(() => {});
        void client.invalidateQueries({ queryKey });
      });
      const configured = await configuredNetworks(coin, networks, client);
      const allNetworksOfCoin = Object.values(networksOf(coin, networks));
      const join = async (response: Awaited<typeof offered> | null) => {
        if (!response?.data || !responseIsSuccess(response)) return null;
        const offer = response.data;
        const isNew = isCurrent && offer.some((network) => !isConfigured(network, configured));
        // The market info may lack some coins. Their names must not be used for networks either.
        const coins = isNew
          ? await client.ensureQueryData(openCoinsQuery(direction)).catch(() => null)
          : null;
        /** The coin's own name can't mean another coin. */
        const meansNoOtherCoin = (name: string) =>
          normalizeName(name) === normalizeName(coin) || coins?.has(normalizeName(name)) === false;
        return joinNetworks(
          configured,
          offer,
          direction,
          (name) =>
            meansNoOtherCoin(name) &&
            !meansAnotherCoin(name, coin, networks) &&
            !allNetworksOfCoin.some((network) => hasName(network, name)),
        );
      };
      // The response may have arrived after `TIMEOUT_MS`, while the configuration was still
      // loading.
      const response = await Promise.race([offered, offeredInTime]);
      // On a slow connection, the offered networks are added when they arrive.
      if (!response) {
        void offered.then(async (late) => {
          const joined = await join(late);
          if (joined) client.setQueryData(queryKey, joined);
        });
      }
      return (
        (await join(response)) ??
        client.getQueryData<readonly CoinNetwork[]>(queryKey) ??
        configured
      );
    },
  });
