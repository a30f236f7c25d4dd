import { Decimal } from '@/lib/decimal';
import { ZERO } from '../../ledger/sumOf';
import type { Instrument } from '../../markets/Instrument';
import { type Level, orderBook } from '../../markets/orderBook';
import type { Side } from './SpotOrder';

/** A level that has been taken fills up again after this time. */
const REFILL_MS = 3000;
/** Beyond the finest steps the book goes on in ever wider ones. */
const WIDER = [10, 100, 1000];

export interface Offer {
  readonly price: Decimal;
  readonly quantity: Decimal;
  /** Uses up a part of it. */
  take(quantity: Decimal): void;
}

/** All levels of a side, far beyond those that are shown: large orders walk on at worse prices. */
function levelsFor(side: Side, pair: Instrument, now: number): Level[] {
  const direction = side === 'BUY' ? 1 : -1;
  const widest = new Decimal(pair.depthSteps.at(-1) ?? 1);
  const wider = WIDER.map((times) => widest.times(times).toString());
  const levels: Level[] = [];
  for (const step of [...pair.depthSteps, ...wider]) {
    const { asks, bids } = orderBook(pair, step, now);
    const reached = Number(levels.at(-1)?.[0] ?? -direction * Number.POSITIVE_INFINITY);
    const isBeyond = ([price]: Level) => (Number(price) - reached) * direction > 0;
    levels.push(...(side === 'BUY' ? asks : bids).filter(isBeyond));
  }
  return levels;
}

/** The living book as orders meet it: what one has taken is not there for the next. */
export class OfferedVolume {
  private readonly taken = new Map<string, { quantity: Decimal; until: number }>();

  /** What an order of this side can be filled with, the best price first. */
  forSide(side: Side, pair: Instrument, now: number): Offer[] {
    for (const [key, { until }] of this.taken) if (until <= now) this.taken.delete(key);
    return levelsFor(side, pair, now).flatMap(([price, quantity]) => {
      const key = `${pair.symbol} ${side} ${price}`;
      const used = this.taken.get(key)?.quantity ?? ZERO;
      const left = new Decimal(quantity).minus(used);
      if (left.lte(0)) return [];
      const take = (part: Decimal) => {
        this.taken.set(key, { quantity: used.plus(part), until: now + REFILL_MS });
      };
      return [{ price: new Decimal(price), quantity: left, take }];
    });
  }
}
