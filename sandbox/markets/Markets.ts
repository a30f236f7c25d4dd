import { DAY, MINUTE } from '@/lib/dates';
import {
  BTC_COINS,
  COINS,
  COMING_COIN,
  type Coin,
  NEW_COIN,
  STOCKS,
  TETHER,
  USDC_COINS,
} from './coins';
import type { Instrument, MarketKind } from './Instrument';
import { createContract, createSpotPair } from './instruments';
import { PricePath } from './PricePath';
import { seedOf } from './random';

const CONTRACTS = 40;
const USDC_CONTRACTS = 4;
const BITCOIN = COINS[0] as Coin;
const LISTED = Date.UTC(2023, 0, 2);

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

/** All spot pairs and contracts. Those of one coin share a price path, except for BTC pairs. */
export class Markets {
  private readonly paths = new Map<string, PricePath>();
  private readonly listed: Record<MarketKind, Map<string, Instrument>> = {
    spot: new Map(),
    futures: new Map(),
  };

  private readonly usual: ReadonlySet<Instrument>;
  private readonly ahead: number;

  constructor(
    private readonly seed: number,
    startedAt: number,
    pricesFrom = startedAt,
  ) {
    this.ahead = (Math.floor(pricesFrom / MINUTE) - Math.floor(startedAt / MINUTE)) * MINUTE;
    this.listUsual(Math.floor(startedAt / DAY) * DAY);
    this.usual = new Set([...this.all('spot'), ...this.all('futures')]);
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

  listSpot(coin: Coin, quote: string, openTime = LISTED) {
    this.list(createSpotPair({ coin, quote, ...this.place('spot', coin, quote), openTime }));
  }

  listContract(coin: Coin, openTime = LISTED, quote = 'USDT') {
    this.list(createContract({ coin, quote, ...this.place('futures', coin, 'USDT'), openTime }));
  }

  /** Removes all symbols that scenarios have added. */
  delistExtras() {
    for (const listed of Object.values(this.listed)) {
      for (const [symbol, instrument] of listed) {
        if (!this.usual.has(instrument)) listed.delete(symbol);
      }
    }
  }

  private listUsual(midnight: number) {
    for (const coin of COINS) this.listSpot(coin, 'USDT');
    this.listSpot(NEW_COIN, 'USDT', midnight);
    this.listSpot(COMING_COIN, 'USDT', midnight + DAY);
    for (const coin of COINS) if (USDC_COINS.includes(coin.name)) this.listSpot(coin, 'USDC');
    for (const coin of COINS) if (BTC_COINS.includes(coin.name)) this.listSpot(coin, 'BTC');
    for (const coin of COINS.slice(0, CONTRACTS)) this.listContract(coin);
    this.listContract(NEW_COIN, midnight);
    this.listContract(COMING_COIN, midnight + DAY);
    for (const stock of STOCKS) this.listContract(stock);
    for (const coin of COINS.slice(0, USDC_CONTRACTS)) this.listContract(coin, LISTED, 'USDC');
  }

  private list(instrument: Instrument) {
    this.listed[instrument.market].set(instrument.symbol, instrument);
  }

  private place(market: MarketKind, coin: Coin, quote: string) {
    const inBitcoin = quote === BITCOIN.name;
    return {
      rank: this.listed[market].size,
      level: coin.price / (inBitcoin ? BITCOIN.price : 1),
      path: inBitcoin ? this.pathInBitcoin(coin) : this.pathOf(coin),
    };
  }

  private pathOf(coin: Coin): PricePath {
    return this.keptPath(coin.name, (seed) => {
      const swing = SWINGS[coin.tag];
      const habits = { level: coin.price, swing, turnover: coin.turnover * 1e6 };
      return new PricePath(seed, habits, this.ahead);
    });
  }

  /** Each day closes at the ratio of the two dollar prices, so that all pairs agree. */
  private pathInBitcoin(coin: Coin): PricePath {
    const [own, bitcoin] = [this.pathOf(coin), this.pathOf(BITCOIN)];
    const habits = {
      level: coin.price / BITCOIN.price,
      swing: SWINGS[coin.tag] / 2,
      turnover: (coin.turnover * 1e6) / BITCOIN.price,
    };
    return this.keptPath(`${coin.name}/${BITCOIN.name}`, (seed) => {
      const closes = (day: number) => own.closeOf(day) / bitcoin.closeOf(day);
      return new PricePath(seed, habits, this.ahead, closes);
    });
  }

  private keptPath(name: string, make: (seed: number) => PricePath): PricePath {
    const path = this.paths.get(name) ?? make(seedOf(this.seed, name));
    this.paths.set(name, path);
    return path;
  }
}
