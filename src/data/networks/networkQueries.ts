import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { balanceQueries, type CoinBalance } from '@/data/assets/accounts';
import {
  type CoinNetwork,
  coinNetworks,
  findCoin,
  loadedSymbols,
  platformSwitch,
  readCoinNetwork,
} from '@/data/markets';
import { lenientList, record, text } from '@/lib/read';
import { withinTime } from '@/lib/withinTime';
import { dataOrThrow, get, responseIsSuccess } from '@/net/http';
import { joinNetworks, type NetworkWay, readOfferedNetwork } from './joinNetworks';

const coinsPath = (way: NetworkWay) => `/spot/api/transaction/${way}/coins`;

const readCoins = lenientList(record({ name: text }));

/** The names of the coins that can be paid in or out now. */
export const openCoinsQuery = (way: NetworkWay) =>
  queryOptions({
    queryKey: ['openCoins', way],
    staleTime: 0,
    queryFn: async ({ signal }): Promise<ReadonlySet<string>> => {
      const coins = dataOrThrow(await get(coinsPath(way), { read: readCoins, signal }));
      return new Set(coins.map(({ name }) => name.trim().toUpperCase()));
    },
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
  withdrawMin: balance.withdrawMin,
  withdrawMax: balance.withdrawMax,
});

async function configuredNetworks(coin: string, client: QueryClient): Promise<CoinNetwork[]> {
  await loadedSymbols('spot');
  const networks = Object.entries(coinNetworks(coin))
    .filter(([key]) => !(coin === 'USDT' && key === 'USDT' && hidesOmni()))
    .map(([, network]) => network);
  if (networks.length > 0) return networks;
  const { allCoinMap } = await client.ensureQueryData(balanceQueries.spot);
  const balance = Object.values(allCoinMap).find(({ coinName }) => coinName === coin);
  return balance ? [ownNetwork(balance)] : [];
}

const readNetworks = lenientList(readOfferedNetwork);

const PATIENCE_MS = 5000;

/**
 * The networks of a coin, open and closed ones, as the exchange offers them now. If it doesn't say,
 * they are as it said last, or as they were configured, and it has the last word when one is used.
 */
export const networksQuery = (way: NetworkWay, coin: string) =>
  queryOptions({
    queryKey: ['coinNetworks', way, coin],
    staleTime: 0,
    queryFn: async ({ signal, client, queryKey }): Promise<readonly CoinNetwork[]> => {
      const path = `${coinsPath(way)}/${encodeURIComponent(coin)}/networks`;
      const [configured, answer] = await Promise.all([
        configuredNetworks(coin, client),
        withinTime(get(path, { read: readNetworks, signal }), PATIENCE_MS).catch(() => null),
      ]);
      return answer?.data && responseIsSuccess(answer)
        ? joinNetworks(configured, answer.data, way)
        : (client.getQueryData<readonly CoinNetwork[]>(queryKey) ?? configured);
    },
  });
