import { Decimal } from '@/lib/decimal';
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

/** So that the demo accounts have something there to take out. */
function giveFirstFunds({ accounts, ledger }: Exchange) {
  const gift = { wallet: 'earn', coin: 'USDT', kind: 'gift', isPayment: true } as const;
  for (const account of accounts.all()) {
    if (ledger.recordsOf(account).length === 0 || ledger.coinsIn(account, 'earn').length > 0)
      continue;
    ledger.move({ ...gift, account, amount: new Decimal(1000) });
  }
}

export const earnScenario: Scenario = {
  name: 'earn',
  about:
    'Earn products are offered; with { "agreed": false } users have yet to agree to their risks.',
  begin(exchange, { offered = true, agreed = true }) {
    const isOpened = offered === true;
    const switches = { isOffered: isOpened, isOpened, isAgreed: agreed === true };
    Object.assign(switchesOf(exchange), switches);
    if (isOpened) giveFirstFunds(exchange);
  },
};
