import { DAY, MINUTE } from '@/lib/dates';
import {
  BTC_COINS,
  COINS,
  type Coin,
  NEW_COIN,
  STOCKS,
  TETHER,
  UPCOMING_COIN,
  USDC_COINS,
} from './coins';
import type { Instrument, MarketKind } from './Instrument';
import { createContract, createSpotPair } from './instruments';
import { PricePath } from './PricePath';
import { seedOf } from './random';

const CONTRACT_COUNT = 40;
const USDC_CONTRACT_COUNT = 4;
const BITCOIN = COINS[0] as Coin;
const DEFAULT_OPEN_TIME = Date.UTC(2023, 0, 2);

/** Usual price change per day: 0.03 is 3 %. */
const SWINGS: Record<Coin['tag'], number> = {
  stable: 0.0002,
  index: 0.009,
  stock: 0.02,
  layer1: 0.03,
  layer2: 0.045,
  defi: 0.045,
  storage: 0.045,
  gaming: 0.05,
  ai: 0.055,
  meme: 0.07,
};

/** All spot pairs and contracts. The symbols of a coin share a price path, except its BTC pair. */
export class Markets {
  private readonly paths = new Map<string, PricePath>();
  private readonly listed: Record<MarketKind, Map<string, Instrument>> = {
    spot: new Map(),
    futures: new Map(),
  };

  private readonly regularInstruments: ReadonlySet<Instrument>;
  private readonly timeShift: number;

  /** With `pricesFrom`, the prices start with those of that time instead of `startedAt`. */
  constructor(
    private readonly seed: number,
    startedAt: number,
    pricesFrom = startedAt,
  ) {
    this.timeShift = (Math.floor(pricesFrom / MINUTE) - Math.floor(startedAt / MINUTE)) * MINUTE;
    this.listRegularInstruments(Math.floor(startedAt / DAY) * DAY);
    this.regularInstruments = new Set([...this.all('spot'), ...this.all('futures')]);
  }

  all = (market: MarketKind) => [...this.listed[market].values()];
  count = (market: MarketKind) => this.listed[market].size;

  /** Returns USDT and all coins that are traded. */
  coins = (): Coin[] => {
    const instruments = [...this.all('spot'), ...this.all('futures')];
    return [TETHER, ...new Set(instruments.map((instrument) => instrument.coin))];
  };

  /** Accepts a symbol in any spelling: BTCUSDT, btcusdt or BTC-USDT. */
  find = (market: MarketKind, symbol: string): Instrument | null =>
    this.listed[market].get(symbol.toUpperCase().replace(/[-/]/g, '')) ?? null;

  listSpot(coin: Coin, quote: string, openTime = DEFAULT_OPEN_TIME) {
    this.list(createSpotPair({ coin, quote, ...this.pricing('spot', coin, quote), openTime }));
  }

  listContract(coin: Coin, openTime = DEFAULT_OPEN_TIME, quote = 'USDT') {
    this.list(createContract({ coin, quote, ...this.pricing('futures', coin, 'USDT'), openTime }));
  }

  /** Removes all symbols that scenarios have added. */
  delistScenarioInstruments() {
    for (const listed of Object.values(this.listed)) {
      for (const [symbol, instrument] of listed) {
        if (!this.regularInstruments.has(instrument)) listed.delete(symbol);
      }
    }
  }

  private listRegularInstruments(midnight: number) {
    for (const coin of COINS) this.listSpot(coin, 'USDT');
    this.listSpot(NEW_COIN, 'USDT', midnight);
    this.listSpot(UPCOMING_COIN, 'USDT', midnight + DAY);
    for (const coin of COINS) if (USDC_COINS.includes(coin.name)) this.listSpot(coin, 'USDC');
    for (const coin of COINS) if (BTC_COINS.includes(coin.name)) this.listSpot(coin, 'BTC');
    for (const coin of COINS.slice(0, CONTRACT_COUNT)) this.listContract(coin);
    this.listContract(NEW_COIN, midnight);
    this.listContract(UPCOMING_COIN, midnight + DAY);
    for (const stock of STOCKS) this.listContract(stock);
    for (const coin of COINS.slice(0, USDC_CONTRACT_COUNT))
      this.listContract(coin, DEFAULT_OPEN_TIME, 'USDC');
  }

  private list(instrument: Instrument) {
    this.listed[instrument.market].set(instrument.symbol, instrument);
  }

  private pricing(market: MarketKind, coin: Coin, quote: string) {
    const isInBitcoin = quote === BITCOIN.name;
    return {
      rank: this.listed[market].size,
      typicalPrice: coin.price / (isInBitcoin ? BITCOIN.price : 1),
      pricePath: isInBitcoin ? this.pathInBitcoin(coin) : this.pathOf(coin),
    };
  }

  private pathOf(coin: Coin): PricePath {
    return this.cachedPath(coin.name, (seed) => {
      const swing = SWINGS[coin.tag];
      const model = { typicalPrice: coin.price, swing, turnover: coin.turnover * 1e6 };
      return new PricePath(seed, model, this.timeShift);
    });
  }

  /** Each day closes at the ratio of the two dollar prices, so that all pairs agree. */
  private pathInBitcoin(coin: Coin): PricePath {
    const [coinPath, bitcoinPath] = [this.pathOf(coin), this.pathOf(BITCOIN)];
    const model = {
      typicalPrice: coin.price / BITCOIN.price,
      swing: SWINGS[coin.tag] / 2,
      turnover: (coin.turnover * 1e6) / BITCOIN.price,
    };
    return this.cachedPath(`${coin.name}/${BITCOIN.name}`, (seed) => {
      const closes = (day: number) => coinPath.closeOf(day) / bitcoinPath.closeOf(day);
      return new PricePath(seed, model, this.timeShift, closes);
    });
  }

  private cachedPath(name: string, create: (seed: number) => PricePath): PricePath {
    const path = this.paths.get(name) ?? create(seedOf(this.seed, name));
    this.paths.set(name, path);
    return path;
  }
}
