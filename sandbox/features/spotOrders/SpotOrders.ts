import { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { Refusal } from '../../http/route';
import type { Holdings } from '../balances/Holdings';
import { walletsOf } from '../balances/wallets';
import { OfferedVolume } from './OfferedVolume';
import { lastPrice, type OrderEntry } from './OrderEntry';
import { orderDone, orderFilled, orderOpened } from './orderPushes';
import { receivedCoin, type SpotFill, type SpotOrder, spentCoin, wantedAt } from './SpotOrder';

/** Parts of what is received: for orders that are filled at once, and for those that have waited. */
export const SPOT_FEES = { taker: '0.001', maker: '0.0008' };

const PULSE = 1000;
/** Others come with small orders: a waiting one is filled in about so many steps. */
const STEPS = 3;

/** As long as those of a real exchange, and never the same again after a reset. */
const idOf = (time: number, count: number) => String((BigInt(time) << 22n) + BigInt(count));

/** The spot orders of all accounts, and what becomes of them while the market moves. */
export class SpotOrders {
  private readonly orders: SpotOrder[] = [];
  private readonly fills: SpotFill[] = [];
  private readonly offered = new OfferedVolume();
  private pulse: NodeJS.Timeout | null = null;

  constructor(private readonly exchange: Exchange) {}

  /** Newest first, like the fills. */
  ordersOf = (uid: string) => this.orders.filter((order) => order.uid === uid).reverse();
  fillsOf = (uid: string) => this.fills.filter(({ order }) => order.uid === uid).reverse();

  place(account: Account, { pair, side, price, volume }: OrderEntry): SpotOrder {
    const order: SpotOrder = {
      id: idOf(this.exchange.now(), this.orders.length),
      uid: account.uid,
      pair,
      side,
      price,
      volume: side === 'BUY' && !price ? null : volume,
      time: this.exchange.now(),
      filled: new Decimal(0),
      money: new Decimal(0),
      frozen: side === 'BUY' ? volume.times(price ?? 1) : volume,
      isOpen: true,
    };
    walletsOf(account).spot.freeze(spentCoin(order), order.frozen);
    this.orders.push(order);
    this.takeOffers(order);
    if (!price || wantedAt(order, price).isZero()) this.finish(order);
    else this.wait(order);
    return order;
  }

  cancel(uid: string, id: string) {
    const order = this.orders.find((one) => one.id === id && one.uid === uid);
    if (!order) throw new Refusal('31005', { en: 'No such order', zh: '订单不存在' });
    if (!order.isOpen) {
      throw new Refusal('31006', {
        en: 'The order has been filled or cancelled already',
        zh: '订单已成交或已撤销',
      });
    }
    this.finish(order);
  }

  /** Somebody trades this much, or what is left, with a waiting order, at its own price. */
  meet(order: SpotOrder, quantity: Decimal) {
    if (!order.price) return;
    const wanted = wantedAt(order, order.price);
    this.fill(order, order.price, quantity.lt(wanted) ? quantity : wanted, SPOT_FEES.maker);
    if (wantedAt(order, order.price).isZero()) this.finish(order);
    else this.tell(order, orderFilled(order));
  }

  /** Lets the market come to the waiting orders. This happens by itself, every second. */
  match() {
    const waiting = this.orders.filter((order) => order.isOpen);
    for (const order of waiting) this.meetMarket(order);
    if (waiting.length === 0) this.close();
  }

  close() {
    if (this.pulse) clearInterval(this.pulse);
    this.pulse = null;
  }

  private takeOffers(order: SpotOrder) {
    const { side, pair, price: limit } = order;
    for (const { price, quantity, take } of this.offered.forSide(side, pair, this.exchange.now())) {
      const isTooDear = limit && (side === 'BUY' ? price.gt(limit) : price.lt(limit));
      const wanted = wantedAt(order, price);
      if (isTooDear || wanted.isZero()) return;
      const part = wanted.lt(quantity) ? wanted : quantity;
      if (part.isZero()) continue;
      take(part);
      this.fill(order, price, part, SPOT_FEES.taker);
    }
  }

  private meetMarket(order: SpotOrder) {
    const { pair, side, price, volume } = order;
    if (!price || !volume) return;
    const last = lastPrice(pair, this.exchange.now());
    if (side === 'BUY' ? last.gt(price) : last.lt(price)) return;
    const step = volume.div(STEPS).toDecimalPlaces(pair.volumeDecimals, Decimal.ROUND_UP);
    this.meet(order, step);
  }

  private fill(order: SpotOrder, price: Decimal, quantity: Decimal, feeRate: string) {
    const { side, filled, money, frozen, price: limit } = order;
    const amount = price.times(quantity);
    const [spent, received] = side === 'BUY' ? [amount, quantity] : [quantity, amount];
    const fee = received.times(feeRate);
    const wallet = this.walletOf(order);
    wallet.spendFrozen(spentCoin(order), spent);
    wallet.add(receivedCoin(order), received.minus(fee), side === 'BUY' ? price : null);
    order.filled = filled.plus(quantity);
    order.money = money.plus(amount);
    order.frozen = frozen.minus(spent);
    if (side === 'BUY' && limit) {
      // A better price than the limit leaves something over.
      this.release(order, order.frozen.minus(wantedAt(order, limit).times(limit)));
    }
    const time = this.exchange.now();
    this.fills.push({ id: this.fills.length + 1, order, price, quantity, fee, time });
  }

  private finish(order: SpotOrder) {
    this.release(order, order.frozen);
    order.isOpen = false;
    this.tell(order, orderDone(order));
  }

  private release(order: SpotOrder, amount: Decimal) {
    this.walletOf(order).release(spentCoin(order), amount);
    order.frozen = order.frozen.minus(amount);
  }

  private wait(order: SpotOrder) {
    this.tell(order, orderOpened(order));
    this.pulse ??= setInterval(() => this.match(), PULSE);
  }

  private walletOf({ uid }: SpotOrder): Holdings {
    const account = this.exchange.accounts.find(uid);
    if (!account) throw new Error(`an order of ${uid}, who has no account`);
    return walletsOf(account).spot;
  }

  /** Its owner hears of the change, and everybody sees it in the book. */
  private tell(order: SpotOrder, change: ReturnType<typeof orderDone>) {
    const { id, uid, side, pair, price, isOpen } = order;
    if (isOpen && price) {
      const quantity = wantedAt(order, price).toString();
      pair.waiting.set(id, { side, price: price.toString(), quantity });
    } else pair.waiting.delete(id);
    this.exchange.streams.push(uid, 'spot', 'order', change);
  }
}
