import { Decimal } from '@/lib/decimal';
import { ZERO } from '../../ledger/sumOf';
import { generateOrderBook, type Level } from '../../markets/generateOrderBook';
import type { Instrument } from '../../markets/Instrument';
import type { Side } from './SpotOrder';

/** Time after which a price level that was taken is offered again. */
const REFILL_MS = 3000;
/** Multiples of the largest depth step, for prices beyond the displayed order book. */
const WIDER_STEP_FACTORS = [10, 100, 1000];

export interface Offer {
  readonly price: Decimal;
  readonly quantity: Decimal;
  /** Uses up a part of the offered quantity. */
  take(quantity: Decimal): void;
}

/**
 * Returns the price levels that an order of this side can trade with. They go far beyond the
 * displayed ones, so that large orders are filled at worse prices.
 */
function levelsFor(side: Side, pair: Instrument, now: number): Level[] {
  const direction = side === 'BUY' ? 1 : -1;
  const widest = new Decimal(pair.depthSteps.at(-1) ?? 1);
  const wider = WIDER_STEP_FACTORS.map((times) => widest.times(times).toString());
  const levels: Level[] = [];
  for (const step of [...pair.depthSteps, ...wider]) {
    const { asks, bids } = generateOrderBook(pair, step, now);
    // Worst price so far. The next, coarser step only adds the levels beyond it.
    const reached = Number(levels.at(-1)?.[0] ?? -direction * Number.POSITIVE_INFINITY);
    const isBeyond = ([price]: Level) => (Number(price) - reached) * direction > 0;
    levels.push(...(side === 'BUY' ? asks : bids).filter(isBeyond));
  }
  return levels;
}

/** Generated order book, without the volume that earlier orders have taken. */
export class RemainingOrderBook {
  private readonly taken = new Map<string, { quantity: Decimal; until: number }>();

  /** Returns the offers that an order of this side can be filled with, best price first. */
  forSide(side: Side, pair: Instrument, now: number): Offer[] {
    for (const [key, { until }] of this.taken) if (until <= now) this.taken.delete(key);
    return levelsFor(side, pair, now).flatMap(([price, quantity]) => {
      const key = `${pair.symbol} ${side} ${price}`;
      const used = this.taken.get(key)?.quantity ?? ZERO;
      const remaining = new Decimal(quantity).minus(used);
      if (remaining.lte(0)) return [];
      const take = (part: Decimal) => {
        this.taken.set(key, { quantity: used.plus(part), until: now + REFILL_MS });
      };
      return [{ price: new Decimal(price), quantity: remaining, take }];
    });
  }
}
