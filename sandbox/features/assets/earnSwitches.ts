import type { Exchange } from '../../Exchange';
import { forSignedIn, type Route } from '../../http/route';
import type { Scenario } from '../../scenarios/Scenario';
import { exchangeState } from '../state';

/** Earn products aren't offered, unless a scenario says so. */
const switchesOf = exchangeState('earn switches', () => ({
  isOffered: false,
  isOpened: false,
  isAgreed: true,
}));

/** What can be invested, and taken out again at any time. */
const EARN_COINS = ['USDT', 'USDC', 'BTC', 'ETH', 'SOL'];

export const takesPart = (exchange: Exchange, coin: string) =>
  switchesOf(exchange).isOpened && EARN_COINS.includes(coin);

export const earnRoutes: readonly Route[] = [
  forSignedIn(
    'GET',
    '/api/earn/consent/channel/enabled',
    ({ exchange }) => switchesOf(exchange).isOffered,
  ),
  forSignedIn('GET', '/api/earn/consent/check', ({ exchange }) => switchesOf(exchange).isAgreed),
  forSignedIn('GET', '/api/earn/product/transfer-assets', ({ exchange, account }) => ({
    opened: switchesOf(exchange).isOpened,
    symbols: EARN_COINS.map((coin) => ({
      symbol: coin,
      value: exchange.ledger.available({ account, wallet: 'earn', coin }).toString(),
    })),
  })),
];

export const earnScenario: Scenario = {
  name: 'earn',
  about:
    'Earn products are offered; with { "agreed": false } users have yet to agree to their risks.',
  begin: (exchange, { offered = true, agreed = true }) =>
    void Object.assign(switchesOf(exchange), {
      isOffered: offered === true,
      isOpened: offered === true,
      isAgreed: agreed === true,
    }),
};
