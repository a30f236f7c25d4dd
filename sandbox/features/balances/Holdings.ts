/*
 * Keeps the amounts and average cost of each coin, split into a free part and a frozen one. Coins
 * come in by `add` and leave by `take` or `spendFrozen`, while `freeze` and `release` move them
 * between the two parts. Each step stores a new record instead of changing the old one, which is
 * why the shared `NOTHING` can stand in for a coin without an entry.
 */
import { Decimal, divideDecimals } from '@/lib/decimal';
import { Refusal } from '../../http/route';

export interface Holding {
  readonly free: Decimal;
  /** Set aside for open orders. */
  readonly frozen: Decimal;
  /** What one coin has cost on average, in USDT; null when that isn't known. */
  readonly cost: Decimal | null;
}

const ZERO = new Decimal(0);
const NOTHING: Holding = { free: ZERO, frozen: ZERO, cost: null };

export const totalOf = ({ free, frozen }: Holding) => free.plus(frozen);

/** The coins of one account. No step can leave less than nothing. */
export class Holdings {
  private readonly coins = new Map<string, Holding>();

  entries = () => [...this.coins];
  of = (coin: string): Holding => this.coins.get(coin) ?? NOTHING;

  add(coin: string, amount: Decimal, cost: Decimal | null = null) {
    const held = this.of(coin);
    this.coins.set(coin, {
      ...held,
      free: held.free.plus(amount),
      cost: averageCost(held, amount, cost),
    });
  }

  take(coin: string, amount: Decimal) {
    const held = this.of(coin);
    // Checked before anything is stored, so a refused step leaves the holding as it was.
    if (amount.gt(held.free)) {
      throw new Refusal('31010', { en: 'Insufficient balance', zh: '余额不足' });
    }
    this.coins.set(coin, { ...held, free: held.free.minus(amount) });
  }

  freeze(coin: string, amount: Decimal) {
    this.take(coin, amount);
    // Read again because `take` has just stored a new record; with the earlier one, the amount
    // would be back in the free part.
    const held = this.of(coin);
    this.coins.set(coin, { ...held, frozen: held.frozen.plus(amount) });
  }

  release(coin: string, amount: Decimal) {
    this.spendFrozen(coin, amount);
    const held = this.of(coin);
    this.coins.set(coin, { ...held, free: held.free.plus(amount) });
  }

  spendFrozen(coin: string, amount: Decimal) {
    const held = this.of(coin);
    if (amount.gt(held.frozen))
      throw new Error(`only ${held.frozen} ${coin} frozen, not ${amount}`);
    this.coins.set(coin, { ...held, frozen: held.frozen.minus(amount) });
  }
}

/** What comes without a price doesn't change the average. */
function averageCost(held: Holding, amount: Decimal, cost: Decimal | null): Decimal | null {
  if (!cost) return held.cost;
  // With no cost known so far, the new one stands for the whole holding.
  if (!held.cost) return cost;
  // Weighted by quantity, frozen coins included: 2 held at 10 and 1 added at 16 make (20 + 16) / 3
  // = 12.
  const total = totalOf(held);
  return divideDecimals(total.times(held.cost).plus(amount.times(cost)), total.plus(amount));
}
