import { COINS, type Coin, TETHER, USDC_COINS } from './coins';
import type { Instrument, MarketKind } from './Instrument';
import { contract, spotPair } from './instruments';
import { PricePath } from './PricePath';
import { seedOf } from './random';

const CONTRACTS = 40;
const LISTED = Date.UTC(2023, 0, 2);

/** How far a coin moves in a usual day. */
const SWINGS: Record<Coin['tag'], number> = {
  stable: 0.0002,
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

  constructor(private readonly seed: number) {
    for (const coin of COINS) this.listSpot(coin, 'USDT');
    for (const coin of COINS) if (USDC_COINS.includes(coin.name)) this.listSpot(coin, 'USDC');
    for (const coin of COINS.slice(0, CONTRACTS)) this.listContract(coin);
  }

  all = (market: MarketKind) => [...this.listed[market].values()];
  count = (market: MarketKind) => this.listed[market].size;
  coins = () => [TETHER, ...new Set(this.all('spot').map((pair) => pair.coin))];

  /** Finds a symbol in any spelling: BTCUSDT, btcusdt or BTC-USDT. */
  find = (market: MarketKind, symbol: string): Instrument | null =>
    this.listed[market].get(symbol.toUpperCase().replace(/[-/]/g, '')) ?? null;

  listSpot(coin: Coin, quote: string, openTime = LISTED) {
    const rank = this.listed.spot.size;
    const pair = spotPair({ coin, quote, rank, openTime, path: this.pathOf(coin) });
    this.listed.spot.set(pair.symbol, pair);
  }

  listContract(coin: Coin, openTime = LISTED) {
    const rank = this.listed.futures.size;
    const one = contract({ coin, quote: 'USDT', rank, openTime, path: this.pathOf(coin) });
    this.listed.futures.set(one.symbol, one);
  }

  delist(market: MarketKind, symbol: string) {
    this.listed[market].delete(symbol);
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
