import { integerField } from '../../http/readBody';
import { type Call, get, post, type Route } from '../../http/route';
import { type Instrument, isNew, isOpen, type MarketKind } from '../../markets/Instrument';
import { inventCoins } from '../../markets/inventCoins';
import type { Scenario } from '../../scenarios/Scenario';

const MAIN_COINS = ['BTC', 'ETH', 'SOL'];
const QUOTE = 'USDT';

const launchRecord = (instrument: Instrument, now: number) => ({
  base: instrument.coin.name,
  quote: instrument.quote,
  openTime: new Date(instrument.openTime).toISOString(),
  newTag: isNew(instrument, now),
  isLaunched: isOpen(instrument, now),
});

/**
 * Returns the new symbols: first those that aren't open yet, starting with the next one, then the
 * open ones, newest first.
 */
function newSymbols(market: MarketKind, { exchange }: Call): Instrument[] {
  const now = exchange.now();
  const instruments = exchange.markets.all(market).filter((instrument) => isNew(instrument, now));
  const byTime = (one: Instrument, other: Instrument) => one.openTime - other.openTime;
  const upcoming = instruments.filter((instrument) => !isOpen(instrument, now)).sort(byTime);
  const opened = instruments.filter((instrument) => isOpen(instrument, now)).sort(byTime);
  return [...upcoming, ...opened.reverse()];
}

function bannerCoins(call: Call) {
  const now = call.exchange.now();
  const main = MAIN_COINS.flatMap((coin) => {
    return call.exchange.markets.find('spot', coin + QUOTE) ?? [];
  });
  return [
    ...main.map((pair) => ({ ...launchRecord(pair, now), mainCoin: true, type: 'SPOT' })),
    ...newSymbols('spot', call).map((pair) => ({
      ...launchRecord(pair, now),
      mainCoin: false,
      type: 'SPOT',
    })),
  ];
}

const newContracts = (call: Call) =>
  newSymbols('futures', call)
    .slice(0, integerField(call.query, 'limit', 10))
    .map((contract) => ({
      ...launchRecord(contract, call.exchange.now()),
      symbol: `E-${contract.coin.name}-${contract.quote}`,
      contractId: contract.rank + 1,
      contractName: contract.symbol,
    }));

/** Symbols that open soon or have just opened, for the home page and the search. */
export const launchRoutes: readonly Route[] = [
  get('/spot/api/common/banner-list', bannerCoins),
  get('/spot/api/common/gainers-list', (call) =>
    newSymbols('spot', call).map((pair) => launchRecord(pair, call.exchange.now())),
  ),
  post('/futures/api/new_coin/get_futures_new_coin_list', newContracts),
];

export const coinLaunchScenario: Scenario = {
  name: 'coin launch',
  about: 'Lists a new coin, which opens for trading soon: { "seconds": 60 }.',
  begin({ markets, now }, options) {
    const [coin] = inventCoins(1);
    const openTime = now() + integerField(options, 'seconds', 60) * 1000;
    if (coin) markets.listSpot(coin, QUOTE, openTime);
  },
};
