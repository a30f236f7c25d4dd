import type { Instrument } from './Instrument';
import { randomFrom, seedOf } from './random';

/** Price and quantity. */
export type Level = [string, string];

export interface OrderBook {
  /** Lowest price first. */
  asks: Level[];
  /** Highest price first. */
  bids: Level[];
}

const LEVELS = 50;
/** Time for which a level keeps its quantity. */
const QUANTITY_LIFETIME_MS = 3000;

/**
 * Returns the order book merged by a price step. The market price at `priceTime` is between asks
 * and bids.
 */
export function generateOrderBook(
  instrument: Instrument,
  step: string,
  now: number,
  priceTime = now,
): OrderBook {
  const size = Number(step);
  const price = instrument.pricePath.priceAt(priceTime) * instrument.premium;
  // Rounds first, as 0.3 / 0.1 is 2.9999999999999996: the price would be one level too low.
  const bestBid = Math.floor(Number((price / size).toFixed(4)));
  const quantityAt = createQuantityGenerator(instrument, step, now);

  function side(first: number, direction: 1 | -1): Level[] {
    const levels: Level[] = [];
    for (let at = first; at > 0 && levels.length < LEVELS; at += direction) {
      const quantity = quantityAt(at);
      if (quantity) levels.push([(at * size).toFixed(decimalsOf(step)), quantity]);
    }
    return levels;
  }

  return { asks: side(bestBid + 1, 1), bids: side(bestBid, -1) };
}

const decimalsOf = (step: string) => step.split('.')[1]?.length ?? 0;

/**
 * Returns a function that gives the quantity of a level, or null if the level is empty. Larger
 * steps have larger quantities. Only the finest step has empty levels.
 */
function createQuantityGenerator(instrument: Instrument, step: string, now: number) {
  const { coin, typicalPrice, volumeShare, unit, volumeDecimals, symbol, depthSteps } = instrument;
  const dailyVolume = ((coin.turnover * 1e6) / coin.price) * volumeShare;
  const typicalQuantity = (dailyVolume * (0.00002 + (2 * Number(step)) / typicalPrice)) / unit;
  const emptyShare = step === depthSteps[0] ? 0.35 : 0;
  return (at: number): string | null => {
    const random = randomFrom(seedOf(symbol, step, at));
    if (random() < emptyShare) return null;
    const period = Math.floor((now + random() * QUANTITY_LIFETIME_MS) / QUANTITY_LIFETIME_MS);
    const change = randomFrom(seedOf(at, period))();
    const quantity = (typicalQuantity * (0.1 + 3 * random() ** 4) * (0.6 + change)).toFixed(
      volumeDecimals,
    );
    return Number(quantity) > 0 ? quantity : null;
  };
}
