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
const FILL_STEPS = 3;

const spotHistoryOf = defineAccountState('spotOrders', () => ({
  orders: [] as SpotOrder[],
  fills: [] as SpotFill[],
}));

/**
 * Returns an order ID. It is as long as the IDs of a real exchange, and contains the time, so that
 * no ID is used again after a reset.
 */
const createOrderId = (time: number, count: number) =>
  String((BigInt(time) << 22n) + BigInt(count));

const isWorse = (side: Side, price: Decimal, limit: Decimal) =>
  side === 'BUY' ? price.gt(limit) : price.lt(limit);

/** Spot orders of all accounts. Fills waiting orders when the market reaches their price. */
class SpotOrders {
  /** Oldest first. */
  private readonly openOrders = new Set<SpotOrder>();
  private readonly book = new RemainingOrderBook();
  private count = 0;

  constructor(private readonly exchange: Exchange) {}

  /** Returns all orders of a user, also finished ones. Newest first, like `fillsOf`. */
  ordersOf = (uid: string) => this.historyOf(uid)?.orders.toReversed() ?? [];
  fillsOf = (uid: string) => this.historyOf(uid)?.fills.toReversed() ?? [];

  place(account: Account, { pair, side, price, volume }: OrderEntry): SpotOrder {
    this.count += 1;
    const order: SpotOrder = {
      id: createOrderId(this.exchange.now(), this.count),
      account,
      pair,
      side,
      price,
      volume: side === 'BUY' && !price ? null : volume,
      time: this.exchange.now(),
      filled: ZERO,
      filledValue: ZERO,
      frozen: side === 'BUY' ? volume.times(price ?? 1) : volume,
      isOpen: true,
      isMarketable: false,
    };
    this.exchange.ledger.freeze(this.spentWalletCoin(order), order.frozen);
    spotHistoryOf(this.exchange, account).orders.push(order);
    this.takeOffers(order);
    if (!price || remainingQuantityAt(order, price).isZero()) this.finish(order);
    else {
      order.isMarketable = this.isReached(order, price);
      this.openOrders.add(order);
      this.publish(order, openedOrderPayload(order));
    }
    return order;
  }

  cancel(uid: string, id: string) {
    const order = this.ordersOf(uid).find((candidate) => candidate.id === id);
    if (!order) throw refusals.noSuchOrder();
    if (!order.isOpen) throw refusals.orderDone();
    this.finish(order);
  }

  /** Fills a waiting order at its own price, by at most this quantity. */
  fillAtOwnPrice(order: SpotOrder, quantity: Decimal) {
    if (!order.price) return;
    const remaining = remainingQuantityAt(order, order.price);
    this.fill(order, order.price, quantity.lt(remaining) ? quantity : remaining, 'maker');
    this.finishIfFilled(order);
  }

  /** Fills waiting orders whose price the market has reached. */
  match() {
    for (const order of this.openOrders) {
      if (this.exchange.accounts.find(order.account.uid) === order.account) {
        runAndLogErrors(() => this.fillIfReached(order));
      } else {
        // A scenario has replaced the account with a new one.
        this.openOrders.delete(order);
        order.pair.openOrders.delete(order.id);
      }
    }
  }

  private historyOf(uid: string) {
    const account = this.exchange.accounts.find(uid);
    return account && spotHistoryOf(this.exchange, account);
  }

  private isReached({ pair, side }: SpotOrder, price: Decimal) {
    return !isWorse(side, lastPrice(pair, this.exchange.now()), price);
  }

  private fillIfReached(order: SpotOrder) {
    const { pair, price, volume } = order;
    if (!price || !volume) return;
    if (!this.isReached(order, price)) {
      order.isMarketable = false;
    } else if (order.isMarketable) {
      const { filled: filledBefore } = order;
      this.takeOffers(order);
      if (order.filled.gt(filledBefore)) this.finishIfFilled(order);
    } else {
      this.fillAtOwnPrice(
        order,
        volume.div(FILL_STEPS).toDecimalPlaces(pair.volumeDecimals, Decimal.ROUND_UP),
      );
    }
  }

  private takeOffers(order: SpotOrder) {
    const { side, pair } = order;
    const last = lastPrice(pair, this.exchange.now());
    const limit =
      order.price ?? (side === 'BUY' ? last.times(MAX_PRICE_FACTOR) : last.div(MAX_PRICE_FACTOR));
    for (const { price, quantity, take } of this.offersFor(order)) {
      const remaining = remainingQuantityAt(order, price);
      if (isWorse(side, price, limit) || remaining.isZero()) return;
      const filledQuantity = remaining.lt(quantity) ? remaining : quantity;
      take(filledQuantity);
      this.fill(order, price, filledQuantity, 'taker');
    }
  }

  /**
   * Returns the offers for an order, best price first. At the same price, waiting orders of other
   * accounts come before the generated book.
   */
  private offersFor({ account, side, pair }: SpotOrder): Offer[] {
    const others = [...this.openOrders].flatMap((other): Offer[] => {
      const { price } = other;
      if (!price || other.pair !== pair || other.side === side || other.account === account) {
        return [];
      }
      const take = (quantity: Decimal) => this.fillAtOwnPrice(other, quantity);
      return [{ price, quantity: remainingQuantityAt(other, price), take }];
    });
    const book = this.book.forSide(side, pair, this.exchange.now());
    const direction = side === 'BUY' ? 1 : -1;
    return [...others, ...book].sort((one, other) => one.price.cmp(other.price) * direction);
  }

  private fill(order: SpotOrder, price: Decimal, quantity: Decimal, role: 'taker' | 'maker') {
    const { account, id, side, pair, filled, filledValue, frozen, price: limit } = order;
    const amount = price.times(quantity);
    const [spent, received] = side === 'BUY' ? [amount, quantity] : [quantity, amount];
    const fee = received.times(levelOf(this.exchange, account).spot[role]);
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
    order.filledValue = filledValue.plus(amount);
    order.frozen = frozen.minus(spent);
    if (side === 'BUY' && limit) {
      // If the price was better than the limit, part of the frozen amount is no longer needed.
      this.release(order, order.frozen.minus(remainingQuantityAt(order, limit).times(limit)));
    }
    const time = this.exchange.now();
    const { fills } = spotHistoryOf(this.exchange, account);
    fills.push({ id: fills.length + 1, order, price, quantity, fee, time });
  }

  /**
   * Finishes a waiting order that has been filled completely, or reports that it was partly filled.
   */
  private finishIfFilled(order: SpotOrder) {
    if (order.price && remainingQuantityAt(order, order.price).isZero()) this.finish(order);
    else this.publish(order, filledOrderPayload(order));
  }

  private finish(order: SpotOrder) {
    this.release(order, order.frozen);
    order.isOpen = false;
    this.openOrders.delete(order);
    this.publish(order, doneOrderPayload(order));
  }

  private release(order: SpotOrder, amount: Decimal) {
    this.exchange.ledger.release(this.spentWalletCoin(order), amount);
    order.frozen = order.frozen.minus(amount);
  }

  private spentWalletCoin = (order: SpotOrder) =>
    ({ account: order.account, wallet: 'spot', coin: spentCoin(order) }) as const;

  /** Updates the order in the public order book, and notifies its owner over the stream. */
  private publish(order: SpotOrder, change: ReturnType<typeof doneOrderPayload>) {
    const { id, account, side, pair, price, isOpen } = order;
    if (isOpen && price) {
      const quantity = remainingQuantityAt(order, price).toString();
      pair.openOrders.set(id, { side, price: price.toString(), quantity });
    } else pair.openOrders.delete(id);
    this.exchange.streams.push(account.uid, 'spot', 'order', change);
  }
}

export const spotOrdersOf = defineExchangeState(
  'all spot orders',
  (exchange) => new SpotOrders(exchange),
);
