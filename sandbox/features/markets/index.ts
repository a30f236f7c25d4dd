import { Decimal } from '@/lib/decimal';
import { type Call, post, type Route } from '../../http/route';
import type { MarketKind } from '../../markets/Instrument';
import { inventCoins } from '../../markets/inventCoins';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import type { Scenario } from '../../scenarios/Scenario';
import type { SandboxFeature } from '../Feature';
import { coinIconRoutes, coinIconUrl } from './coinIcons';
import { futuresInfo } from './futuresInfo';
import { coinLaunchScenario, launchRoutes } from './launches';
import { spotInfo } from './spotInfo';
import { symbolTags } from './symbolTags';

const hostOf = ({ headers }: Call) => String(headers.host);

const tags = (market: MarketKind) => (call: Call) => {
  const list = symbolTags(call.exchange.markets.all(market));
  return { count: list.length, list };
};

/** Pairs and contracts with their trading rules, and the icons of their coins. */
const routes: readonly Route[] = [
  ...coinIconRoutes,
  ...launchRoutes,
  post('/spot/api/common/public_info_v7', (call) =>
    spotInfo(call.exchange, (coin) => coinIconUrl(hostOf(call), coin)),
  ),
  post('/spot/api/common/public_symbol_tag_all', tags('spot')),
  post('/futures/api/common/public_info_v2', (call) =>
    futuresInfo(call.exchange, `ws://${hostOf(call)}/futures/ws`),
  ),
  post('/futures/api/common/public_symbol_tag_all', tags('futures')),
];

const BUSY_SYMBOLS = 600;
const BUSY_CHANGES_PER_SECOND = 2000;

const busyMarket: Scenario = {
  name: 'busy market',
  about: '600 spot pairs, and 2,000 price changes per second.',
  begin({ conditions, markets }) {
    const missing = BUSY_SYMBOLS - markets.count('spot');
    for (const coin of inventCoins(missing)) markets.listSpot(coin, 'USDT');
    // Normally, each price changes once per second.
    conditions.intervalFactor = BUSY_SYMBOLS / BUSY_CHANGES_PER_SECOND;
  },
};

const largeExchange: Scenario = {
  name: 'large exchange',
  about:
    'Adds 1,000 coins with their pairs and contracts. One account owns every fifth coin: { "email": "demo@tembix.test" }.',
  begin(exchange, options) {
    const { markets, ledger } = exchange;
    const account = accountFromOptions(exchange, options);
    const gift = { account, wallet: 'spot', kind: 'gift', isExcludedFromProfit: true } as const;
    for (const [index, coin] of inventCoins(1000).entries()) {
      markets.listSpot(coin, 'USDT');
      markets.listContract(coin);
      if (index % 5 === 0) ledger.move({ ...gift, coin: coin.name, amount: new Decimal(10) });
    }
  },
};

export const markets: SandboxFeature = {
  routes,
  scenarios: [busyMarket, largeExchange, coinLaunchScenario],
};
