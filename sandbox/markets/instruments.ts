import type { Coin } from './coins';
import type { Instrument } from './Instrument';
import type { PricePath } from './PricePath';
import { randomFrom, seedOf } from './random';

export interface Listing {
  coin: Coin;
  quote: string;
  /** Usual price in the quote coin. The actual price moves around it. */
  typicalPrice: number;
  rank: number;
  openTime: number;
  pricePath: PricePath;
}

const clamp = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value));

const magnitude = (price: number) => Math.floor(Math.log10(price));

/** Five significant digits, but at least two decimals. */
const priceDecimalsOf = (price: number) => Math.max(2, 4 - magnitude(price));

const depthStepsOf = (priceDecimals: number) =>
  [0, 1, 2, 3].map((power) =>
    (10 ** (power - priceDecimals)).toFixed(Math.max(0, priceDecimals - power)),
  );

function commonFieldsOf({ coin, quote, typicalPrice, rank, openTime, pricePath }: Listing) {
  const priceDecimals = priceDecimalsOf(typicalPrice);
  const depthSteps = depthStepsOf(priceDecimals);
  return {
    coin,
    quote,
    typicalPrice,
    rank,
    openTime,
    pricePath,
    priceDecimals,
    depthSteps,
    symbol: coin.name + quote,
    openOrders: new Map(),
  };
}

/** The prices of a coin differ slightly between its markets, always by the same factor. */
const premiumOf = (symbol: string, maxDeviation: number) =>
  1 + (randomFrom(seedOf(symbol))() - 0.5) * 2 * maxDeviation;

export function createSpotPair(listing: Listing): Instrument {
  const shared = commonFieldsOf(listing);
  return {
    ...shared,
    market: 'spot',
    volumeDecimals: clamp(magnitude(listing.coin.price) + 1, 0, 6),
    unit: 1,
    premium: listing.quote === 'USDC' ? premiumOf(shared.symbol, 0.0004) : 1,
    volumeShare: listing.quote === 'USDT' ? 1 : 0.08,
  };
}

/** A contract is worth about 10 dollars, which determines its size. */
export function createContract(listing: Listing): Instrument {
  const shared = commonFieldsOf(listing);
  return {
    ...shared,
    market: 'futures',
    volumeDecimals: 0,
    unit: Number(`1e${Math.round(Math.log10(10 / listing.coin.price))}`),
    premium: premiumOf(`E_${shared.symbol}`, 0.0006),
    volumeShare: 3,
  };
}
