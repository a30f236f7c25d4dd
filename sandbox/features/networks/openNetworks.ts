import type { Exchange } from '../../Exchange';
import { refusals } from '../../http/refusals';
import { get, type Route } from '../../http/route';
import type { Coin } from '../../markets/coins';
import { exchangeState } from '../state';
import { networksOf } from './networks';

/** Into the exchange, or out of it. */
export type Way = 'deposit' | 'withdraw';

/** "deposit LTC" or "deposit USDT SOL": the configuration that the app has doesn't know of it. */
const pausedState = exchangeState(
  'paused networks',
  () => new Set(['deposit LTC', 'deposit USDT SOL', 'withdraw LTC', 'withdraw USDT TON']),
);

export const isOpen = (exchange: Exchange, way: Way, coin: string) =>
  !pausedState(exchange).has(`${way} ${coin}`);

/** The networks on which a coin moves at this moment. */
export function openNetworks(exchange: Exchange, way: Way, coin: Coin) {
  const paused = pausedState(exchange);
  if (!isOpen(exchange, way, coin.name)) return [];
  return Object.values(networksOf(coin)).filter(
    ({ mainChainName }) => !paused.has(`${way} ${coin.name} ${mainChainName}`),
  );
}

/** `{ "way": "deposit", "coin": "USDT", "network": "TRC20" }`; without a network all of the coin. */
export function pauseNetwork(exchange: Exchange, { way, coin, network }: Record<string, unknown>) {
  pausedState(exchange).add([way, coin, network].filter(Boolean).join(' '));
}

export const findCoin = ({ markets }: Exchange, name: string) =>
  markets.coins().find((coin) => coin.name === name);

const coinRoutes = (way: Way): Route[] => [
  get(`/spot/api/transaction/${way}/coins`, ({ exchange }) =>
    exchange.markets
      .coins()
      .filter((coin) => openNetworks(exchange, way, coin).length > 0)
      .map(({ name }) => ({ name, precision: 8, icon: '' })),
  ),
  get(`/spot/api/transaction/${way}/coins/:coin/networks`, ({ exchange, params }) => {
    const coin = findCoin(exchange, params.coin ?? '');
    if (!coin) throw refusals.notFound();
    return openNetworks(exchange, way, coin).map((network) => ({
      name: network.mainChainName,
      chainName: network.chainName,
      contractAddress: network.contractAddress,
      precision: String(network.showPrecision),
      depositConfirm: network.depositConfirm,
      depositMin: network.depositMin,
      withdrawMin: network.withdrawMin,
      withdrawMax: network.withdrawMax,
      withdrawMaxDay: network.withdrawMaxDay,
      withdrawMaxDayNoAuth: network.withdrawMaxDayNoAuth,
      tagType: network.tagType,
      regular: network.regular,
    }));
  }),
];

export const networkRoutes = [...coinRoutes('deposit'), ...coinRoutes('withdraw')];
