import { Decimal } from '@/lib/decimal';
import type { Instrument } from '../../markets/Instrument';
import { orderBook } from '../../markets/orderBook';
import type { Side } from './SpotOrder';

/** A level that has been taken fills up again after this time. */
const REFILL = 3000;

export interface Offer {
  readonly price: Decimal;
  readonly quantity: Decimal;
  /** Uses up a part of it. */
  take(quantity: Decimal): void;
}

/** The living book as orders meet it: what one has taken is not there for the next. */
export class OfferedVolume {
  private readonly taken = new Map<string, { quantity: Decimal; until: number }>();

  /** What an order of this side can be filled with, the best price first. */
  forSide(side: Side, pair: Instrument, now: number): Offer[] {
    for (const [key, { until }] of this.taken) if (until <= now) this.taken.delete(key);
    const { asks, bids } = orderBook(pair, pair.depthSteps[0] ?? '1', now);
    return (side === 'BUY' ? asks : bids).map(([price, quantity]) => {
      const key = `${pair.symbol} ${side} ${price}`;
      const used = this.taken.get(key)?.quantity ?? new Decimal(0);
      const left = new Decimal(quantity).minus(used);
      return {
        price: new Decimal(price),
        quantity: left.gt(0) ? left : new Decimal(0),
        take: (part) => this.taken.set(key, { quantity: used.plus(part), until: now + REFILL }),
      };
    });
  }
}
