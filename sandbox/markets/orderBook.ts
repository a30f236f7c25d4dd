import type { Instrument } from './Instrument';
import { randomFrom, seedOf } from './random';

/** Price and quantity, as texts. */
export type Level = [string, string];

export interface OrderBook {
  /** Cheapest first. */
  asks: Level[];
  /** Dearest first. */
  bids: Level[];
}

const LEVELS = 50;
/** A level keeps its quantity for about this long. */
const CALM_MS = 3000;

/** The book merged to one price step. The price of the time `priced` lies between its sides. */
export function orderBook(
  instrument: Instrument,
  step: string,
  now: number,
  priced = now,
): OrderBook {
  const size = Number(step);
  const price = instrument.path.priceAt(priced) * instrument.premium;
  // Rounding first keeps a price that is an exact multiple of the step on its own side.
  const touch = Math.floor(Number((price / size).toFixed(4)));
  const quantityAt = quantities(instrument, step, now);

  function side(first: number, direction: 1 | -1): Level[] {
    const levels: Level[] = [];
    for (let at = first; at > 0 && levels.length < LEVELS; at += direction) {
      const quantity = quantityAt(at);
      if (quantity) levels.push([(at * size).toFixed(decimalsOf(step)), quantity]);
    }
    return levels;
  }

  return { asks: side(touch + 1, 1), bids: side(touch, -1) };
}

const decimalsOf = (step: string) => step.split('.')[1]?.length ?? 0;

/** Wider steps gather more; on the finest one some levels are empty. */
function quantities(instrument: Instrument, step: string, now: number) {
  const { coin, level, share, unit, volumeDecimals, symbol, depthSteps } = instrument;
  const daily = ((coin.turnover * 1e6) / coin.price) * share;
  const usual = (daily * (0.00002 + (2 * Number(step)) / level)) / unit;
  const gaps = step === depthSteps[0] ? 0.35 : 0;
  return (at: number): string | null => {
    const random = randomFrom(seedOf(symbol, step, at));
    if (random() < gaps) return null;
    const calm = Math.floor((now + random() * CALM_MS) / CALM_MS);
    const change = randomFrom(seedOf(at, calm))();
    const quantity = (usual * (0.1 + 3 * random() ** 4) * (0.6 + change)).toFixed(volumeDecimals);
    return Number(quantity) > 0 ? quantity : null;
  };
}
