import { COINS, COMING_COIN, type Coin, NEW_COIN, STOCKS, TETHER, USDC_COINS } from './coins';
import type { Instrument, MarketKind } from './Instrument';
import { contract, spotPair } from './instruments';
import { DAY, PricePath } from './PricePath';
import { seedOf } from './random';

const CONTRACTS = 40;
const LISTED = Date.UTC(2023, 0, 2);

/** How far a coin moves in a usual day. */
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

/** Everything that can be traded. Markets of one coin share its price path. */
export class Markets {
  private readonly paths = new Map<string, PricePath>();
  private readonly listed: Record<MarketKind, Map<string, Instrument>> = {
    spot: new Map(),
    futures: new Map(),
  };

  private readonly usual: ReadonlySet<Instrument>;

  constructor(
    private readonly seed: number,
    startedAt: number,
  ) {
    this.listUsual(Math.floor(startedAt / DAY) * DAY);
    this.usual = new Set([...this.all('spot'), ...this.all('futures')]);
  }

  all = (market: MarketKind) => [...this.listed[market].values()];
  count = (market: MarketKind) => this.listed[market].size;

  /** What the symbols of both markets are named after, and the coin they are quoted in. */
  coins = (): Coin[] => {
    const instruments = [...this.all('spot'), ...this.all('futures')];
    return [TETHER, ...new Set(instruments.map((instrument) => instrument.coin))];
  };

  /** Finds a symbol in any spelling: BTCUSDT, btcusdt or BTC-USDT. */
  find = (market: MarketKind, symbol: string): Instrument | null =>
    this.listed[market].get(symbol.toUpperCase().replace(/[-/]/g, '')) ?? null;

  listSpot(coin: Coin, quote: string, openTime = LISTED) {
    this.list(spotPair({ coin, quote, ...this.place('spot', coin), openTime }));
  }

  listContract(coin: Coin, openTime = LISTED) {
    this.list(contract({ coin, quote: 'USDT', ...this.place('futures', coin), openTime }));
  }

  /** Ends every listing that came later. */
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
    for (const coin of COINS.slice(0, CONTRACTS)) this.listContract(coin);
    this.listContract(NEW_COIN, midnight);
    this.listContract(COMING_COIN, midnight + DAY);
    for (const stock of STOCKS) this.listContract(stock);
  }

  private list(instrument: Instrument) {
    this.listed[instrument.market].set(instrument.symbol, instrument);
  }

  private place(market: MarketKind, coin: Coin) {
    return { rank: this.listed[market].size, path: this.pathOf(coin) };
  }

  private pathOf(coin: Coin): PricePath {
    let path = this.paths.get(coin.name);
    if (!path) {
      path = new PricePath(seedOf(this.seed, coin.name), {
        level: coin.price,
        swing: SWINGS[coin.tag],
        turnover: coin.turnover * 1e6,
      });
      this.paths.set(coin.name, path);
    }
    return path;
  }
}
