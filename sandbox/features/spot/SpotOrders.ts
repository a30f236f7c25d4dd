import { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import { runAndLogErrors } from '../../Clock';
import type { Exchange } from '../../Exchange';
import { refusals } from '../../http/refusals';
import { ZERO } from '../../ledger/sumOf';
import { levelOf } from '../membership/levels';
import { defineAccountState, defineExchangeState } from '../state';
import { lastPrice, MAX_PRICE_FACTOR, type OrderEntry } from './OrderEntry';
import { doneOrderPayload, filledOrderPayload, openedOrderPayload } from './orderRecords';
import { type Offer, RemainingOrderBook } from './RemainingOrderBook';
import {
  receivedCoin,
  remainingQuantityAt,
  type Side,
  type SpotFill,
  type SpotOrder,
  spentCoin,
} from './SpotOrder';

/** Number of steps in which a waiting order is filled, as if by small orders of other users. */
const STEPS = 3;

const recordsOf = defineAccountState('spotOrders', () => ({
  orders: [] as SpotOrder[],
  fills: [] as SpotFill[],
}));

/**
 * Returns an id as long as those of a real exchange. It contains the time, so that no id is used
 * again after a reset.
 */
const idOf = (time: number, count: number) => String((BigInt(time) << 22n) + BigInt(count));

const isWorse = (side: Side, price: Decimal, limit: Decimal) =>
  side === 'BUY' ? price.gt(limit) : price.lt(limit);

/** Spot orders of all accounts. Fills waiting orders when the market reaches their price. */
class SpotOrders {
  /** Oldest first. */
  private readonly waiting = new Set<SpotOrder>();
  private readonly book = new RemainingOrderBook();
  private count = 0;

  constructor(private readonly exchange: Exchange) {}

  /** Newest first, like `fillsOf`. */
  ordersOf = (uid: string) => this.recordsOf(uid)?.orders.toReversed() ?? [];
  fillsOf = (uid: string) => this.recordsOf(uid)?.fills.toReversed() ?? [];

  place(account: Account, { pair, side, price, volume }: OrderEntry): SpotOrder {
    this.count += 1;
    const order: SpotOrder = {
      id: idOf(this.exchange.now(), this.count),
      account,
      pair,
      side,
      price,
      volume: side === 'BUY' && !price ? null : volume,
      time: this.exchange.now(),
      filled: ZERO,
      money: ZERO,
      frozen: side === 'BUY' ? volume.times(price ?? 1) : volume,
      isOpen: true,
      isPassed: false,
    };
    this.exchange.ledger.freeze(this.spentPlace(order), order.frozen);
    recordsOf(this.exchange, account).orders.push(order);
    this.takeOffers(order);
    if (!price || remainingQuantityAt(order, price).isZero()) this.finish(order);
    else {
      order.isPassed = this.isReached(order, price);
      this.waiting.add(order);
      this.tell(order, openedOrderPayload(order));
    }
    return order;
  }

  cancel(uid: string, id: string) {
    const order = this.ordersOf(uid).find((one) => one.id === id);
    if (!order) throw refusals.noSuchOrder();
    if (!order.isOpen) throw refusals.orderDone();
    this.finish(order);
  }

  /** Fills a waiting order at its own price, by this quantity or by what is left of the order. */
  meet(order: SpotOrder, quantity: Decimal) {
    if (!order.price) return;
    const wanted = remainingQuantityAt(order, order.price);
    this.fill(order, order.price, quantity.lt(wanted) ? quantity : wanted, 'maker');
    this.settle(order);
  }

  /** Fills waiting orders whose price the market has reached. */
  match() {
    for (const order of this.waiting) {
      if (this.exchange.accounts.find(order.account.uid) === order.account) {
        runAndLogErrors(() => this.meetMarket(order));
      } else {
        // A scenario has replaced the account with a new one.
        this.waiting.delete(order);
        order.pair.waiting.delete(order.id);
      }
    }
  }

  private recordsOf(uid: string) {
    const account = this.exchange.accounts.find(uid);
    return account && recordsOf(this.exchange, account);
  }

  private isReached({ pair, side }: SpotOrder, price: Decimal) {
    return !isWorse(side, lastPrice(pair, this.exchange.now()), price);
  }

  private meetMarket(order: SpotOrder) {
    const { pair, price, volume } = order;
    if (!price || !volume) return;
    if (!this.isReached(order, price)) {
      order.isPassed = false;
    } else if (order.isPassed) {
      const { filled } = order;
      this.takeOffers(order);
      if (order.filled.gt(filled)) this.settle(order);
    } else {
      this.meet(order, volume.div(STEPS).toDecimalPlaces(pair.volumeDecimals, Decimal.ROUND_UP));
    }
  }

  private takeOffers(order: SpotOrder) {
    const { side, pair } = order;
    const last = lastPrice(pair, this.exchange.now());
    const limit =
      order.price ?? (side === 'BUY' ? last.times(MAX_PRICE_FACTOR) : last.div(MAX_PRICE_FACTOR));
    for (const { price, quantity, take } of this.offersTo(order)) {
      const wanted = remainingQuantityAt(order, price);
      if (isWorse(side, price, limit) || wanted.isZero()) return;
      const part = wanted.lt(quantity) ? wanted : quantity;
      take(part);
      this.fill(order, price, part, 'taker');
    }
  }

  /**
   * Returns the offers for an order, best price first. At the same price, waiting orders of other
   * accounts come before the generated book.
   */
  private offersTo({ account, side, pair }: SpotOrder): Offer[] {
    const others = [...this.waiting].flatMap((other): Offer[] => {
      const { price } = other;
      if (!price || other.pair !== pair || other.side === side || other.account === account) {
        return [];
      }
      const take = (quantity: Decimal) => this.meet(other, quantity);
      return [{ price, quantity: remainingQuantityAt(other, price), take }];
    });
    const book = this.book.forSide(side, pair, this.exchange.now());
    const direction = side === 'BUY' ? 1 : -1;
    return [...others, ...book].sort((one, other) => one.price.cmp(other.price) * direction);
  }

  private fill(order: SpotOrder, price: Decimal, quantity: Decimal, as: 'taker' | 'maker') {
    const { account, id, side, pair, filled, money, frozen, price: limit } = order;
    const amount = price.times(quantity);
    const [spent, received] = side === 'BUY' ? [amount, quantity] : [quantity, amount];
    const fee = received.times(levelOf(this.exchange, account).spot[as]);
    const trade = { account, wallet: 'spot', kind: 'spot trade', reference: id } as const;
    this.exchange.ledger.move(
      { ...trade, coin: spentCoin(order), amount: spent.neg(), from: 'frozen' },
      {
        ...trade,
        coin: receivedCoin(order),
        amount: received.minus(fee),
        fee,
        ...(side === 'BUY' && pair.quote === 'USDT' && { cost: price }),
      },
    );
    order.filled = filled.plus(quantity);
    order.money = money.plus(amount);
    order.frozen = frozen.minus(spent);
    if (side === 'BUY' && limit) {
      // If the price was better than the limit, part of the frozen amount is no longer needed.
      this.release(order, order.frozen.minus(remainingQuantityAt(order, limit).times(limit)));
    }
    const time = this.exchange.now();
    const { fills } = recordsOf(this.exchange, account);
    fills.push({ id: fills.length + 1, order, price, quantity, fee, time });
  }

  /**
   * Finishes a waiting order that has been filled completely, or reports that it was partly filled.
   */
  private settle(order: SpotOrder) {
    if (order.price && remainingQuantityAt(order, order.price).isZero()) this.finish(order);
    else this.tell(order, filledOrderPayload(order));
  }

  private finish(order: SpotOrder) {
    this.release(order, order.frozen);
    order.isOpen = false;
    this.waiting.delete(order);
    this.tell(order, doneOrderPayload(order));
  }

  private release(order: SpotOrder, amount: Decimal) {
    this.exchange.ledger.release(this.spentPlace(order), amount);
    order.frozen = order.frozen.minus(amount);
  }

  private spentPlace = (order: SpotOrder) =>
    ({ account: order.account, wallet: 'spot', coin: spentCoin(order) }) as const;

  /** Updates the order in the public order book, and notifies its owner over the stream. */
  private tell(order: SpotOrder, change: ReturnType<typeof doneOrderPayload>) {
    const { id, account, side, pair, price, isOpen } = order;
    if (isOpen && price) {
      const quantity = remainingQuantityAt(order, price).toString();
      pair.waiting.set(id, { side, price: price.toString(), quantity });
    } else pair.waiting.delete(id);
    this.exchange.streams.push(account.uid, 'spot', 'order', change);
  }
}

export const spotOrdersOf = defineExchangeState(
  'all spot orders',
  (exchange) => new SpotOrders(exchange),
);
