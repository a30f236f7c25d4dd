import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { balanceOf, balanceQueries, type CoinBalance } from '@/data/assets/accounts';
import { type CoinNetwork, findCoin, platformSwitch, readCoinNetwork } from '@/data/markets';
import { lenientDictionary, orElse, record, sentList, text } from '@/lib/read';
import { keyInAnyCase } from '@/lib/text/keyInAnyCase';
import { withinTime } from '@/lib/withinTime';
import { dataOrThrow, get, RECENT_MS, responseIsSuccess, soonForgotten } from '@/net/http';
import {
  coinOfNetwork,
  type KnownNetworks,
  loadConfiguration,
  namesAnother,
} from './configuration';
import {
  joinNetworks,
  type NetworkWay,
  type OfferedNetwork,
  plainName,
  readOfferedNetwork,
} from './joinNetworks';

const coinsPath = (way: NetworkWay) => `/spot/api/transaction/${way}/coins`;

const readCoins = sentList(record({ name: text }));

/** The names of the coins that can be paid in or out now. */
export const openCoinsQuery = (way: NetworkWay) =>
  queryOptions({
    ...soonForgotten,
    queryKey: ['openCoins', way],
    staleTime: 0,
    queryFn: async ({ signal }): Promise<ReadonlySet<string>> => {
      const coins = dataOrThrow(await get(coinsPath(way), { read: readCoins, signal }));
      return new Set(coins.map(({ name }) => name.trim().toUpperCase()));
    },
  });

/** For what names its network only. */
export const coinOfNetworkQuery = (name: string) =>
  queryOptions({
    queryKey: ['coinOfNetwork', name],
    queryFn: async () => coinOfNetwork(name, (await loadConfiguration()).networks),
  });

/** An old switch of USDT: its first network is offered unless this says "0". */
const hidesOmni = () => platformSwitch('usdt_open_omni') === '0';

/** A coin without networks is one itself. */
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

/** What requests call it is its own: it may be shown under the name of another coin or network. */
function named(network: CoinNetwork, isTaken: (name: string) => boolean): CoinNetwork[] {
  const shown = network.showName && !isTaken(network.showName) ? network.showName : null;
  const own = network.name || shown;
  return own ? [{ ...network, name: own, showName: shown ?? own }] : [];
}

const isCalled = ({ name, showName }: CoinNetwork, wanted: string) =>
  [name, showName].map(plainName).includes(plainName(wanted));

const networksOf = (coin: string, networks: KnownNetworks) =>
  readConfigured(networks[keyInAnyCase(networks, coin)]);

async function configuredNetworks(coin: string, networks: KnownNetworks, client: QueryClient) {
  const all = Object.entries(networksOf(coin, networks));
  const isOfAnother = (one: CoinNetwork, name: string) =>
    all.some(([, other]) => other !== one && isCalled(other, name));
  const configured = all
    .filter(([key]) => !(coin === 'USDT' && key === 'USDT' && hidesOmni()))
    .flatMap(([, one]) =>
      named(one, (name) => namesAnother(name, coin, networks) || isOfAnother(one, name)),
    );
  if (configured.length > 0) return configured;
  const account = await client.fetchQuery({ ...balanceQueries.spot, staleTime: RECENT_MS });
  const balance = balanceOf(account, coin);
  return balance ? [ownNetwork(balance)] : [];
}

const readNetworks = sentList(readOfferedNetwork);

const isConfigured = (offered: OfferedNetwork, configured: readonly CoinNetwork[]) =>
  configured.some(({ mainChainName, name }) =>
    [mainChainName, name].map(plainName).includes(plainName(offered.name)),
  );

const PATIENCE_MS = 5000;

/**
 * The networks of a coin, open and closed ones, as the exchange offers them now. If it doesn't say,
 * they are as it said last, or as they were configured, and it has the last word when one is used.
 */
export const networksQuery = (way: NetworkWay, coin: string) =>
  queryOptions({
    ...soonForgotten,
    queryKey: ['coinNetworks', way, coin],
    staleTime: 0,
    queryFn: async ({ signal, client, queryKey }): Promise<readonly CoinNetwork[]> => {
      const path = `${coinsPath(way)}/${encodeURIComponent(coin)}/networks`;
      const offered = get(path, { read: readNetworks, signal });
      const inTime = withinTime(offered, PATIENCE_MS).catch(() => null);
      const { networks, isOfToday, late } = await loadConfiguration();
      void late?.then(async (hasCome) => {
        if (!hasCome) return;
        // What is still on its way would be taken for the new answer.
        await client.ensureQueryData({ queryKey }).catch(() => {});
        void client.invalidateQueries({ queryKey });
      });
      const configured = await configuredNetworks(coin, networks, client);
      const own = Object.values(networksOf(coin, networks));
      const join = async (answer: Awaited<typeof offered> | null) => {
        if (!answer?.data || !responseIsSuccess(answer)) return null;
        const offer = answer.data;
        const isNew = isOfToday && offer.some((one) => !isConfigured(one, configured));
        // The coins that the market tells may not be all: the others have names, too.
        const coins = isNew
          ? await client.ensureQueryData(openCoinsQuery(way)).catch(() => null)
          : null;
        /** Its own name is no other coin's. */
        const isNoCoin = (name: string) =>
          plainName(name) === plainName(coin) || coins?.has(plainName(name)) === false;
        return joinNetworks(
          configured,
          offer,
          way,
          (name) =>
            isNoCoin(name) &&
            !namesAnother(name, coin, networks) &&
            !own.some((one) => isCalled(one, name)),
        );
      };
      // It may have come while the networks took even longer.
      const answer = await Promise.race([offered, inTime]);
      // On a slow line what is on offer comes after the networks: it still counts.
      if (!answer) {
        void offered.then(async (late) => {
          const joined = await join(late);
          if (joined) client.setQueryData(queryKey, joined);
        });
      }
      return (
        (await join(answer)) ?? client.getQueryData<readonly CoinNetwork[]>(queryKey) ?? configured
      );
    },
  });
