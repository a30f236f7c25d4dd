import type { Exchange } from '../../Exchange';
import { refusals } from '../../http/refusals';
import { get, type Route } from '../../http/route';
import type { Coin } from '../../markets/coins';
import { defineExchangeState } from '../state';
import { networksOf } from './networks';

export type PaymentDirection = 'deposit' | 'withdraw';

/**
 * Paused coins ("deposit LTC") and paused networks of a coin ("deposit USDT SOL"). `public_info_v7`
 * still lists them as open.
 */
const pausedNetworksOf = defineExchangeState(
  'paused networks',
  () => new Set(['deposit LTC', 'deposit USDT SOL', 'withdraw LTC', 'withdraw USDT TON']),
);

export const isCoinOpen = (exchange: Exchange, direction: PaymentDirection, coin: string) =>
  !pausedNetworksOf(exchange).has(`${direction} ${coin}`);

/** Returns the networks on which a coin can currently be deposited or withdrawn. */
export function findOpenNetworks(exchange: Exchange, direction: PaymentDirection, coin: Coin) {
  const paused = pausedNetworksOf(exchange);
  if (!isCoinOpen(exchange, direction, coin.name)) return [];
  return Object.values(networksOf(coin)).filter(
    ({ mainChainName }) => !paused.has(`${direction} ${coin.name} ${mainChainName}`),
  );
}

/**
 * Pauses a network: `{ "direction": "deposit", "coin": "USDT", "network": "TRC20" }`. Without
 * `network`, pauses all networks of the coin.
 */
export function pauseNetwork(
  exchange: Exchange,
  { direction, coin, network }: Record<string, unknown>,
) {
  pausedNetworksOf(exchange).add([direction, coin, network].filter(Boolean).join(' '));
}

export const findCoin = ({ markets }: Exchange, name: string) =>
  markets.coins().find((coin) => coin.name === name);

const coinRoutes = (direction: PaymentDirection): Route[] => [
  get(`/spot/api/transaction/${direction}/coins`, ({ exchange }) =>
    exchange.markets
      .coins()
      .filter((coin) => findOpenNetworks(exchange, direction, coin).length > 0)
      .map(({ name }) => ({ name, precision: 8, icon: '' })),
  ),
  get(`/spot/api/transaction/${direction}/coins/:coin/networks`, ({ exchange, params }) => {
    const coin = findCoin(exchange, params.coin ?? '');
    if (!coin) throw refusals.notFound();
    return findOpenNetworks(exchange, direction, coin).map((network) => ({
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
